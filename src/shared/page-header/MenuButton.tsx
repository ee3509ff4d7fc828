import { menuController } from '@ionic/core/components';
import { menuOutline } from 'ionicons/icons';
import { IconButton } from '../IconButton';
import { holdKeys } from '../keys/typed-ahead';

/** Opens the side menu, from the bar of any page, and has the focus again when the menu closes. */
export function MenuButton() {
  return (
    <IconButton
      icon={menuOutline}
      label="Open Navigation Menu"
      title="Navigation Menu"
      onClick={async ({ currentTarget: button }) => {
        // While it slides in, the list beneath would take them.
        const release = holdKeys();
        const menu = await menuController.get('app-main-menu');
        menu?.addEventListener('ionDidClose', () => button.focus(), { once: true });
        await menu?.open();
        release();
      }}
    />
  );
}
