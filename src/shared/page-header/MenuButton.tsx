import { menuController } from '@ionic/core/components';
import { menuOutline } from 'ionicons/icons';
import { IconButton } from '../IconButton';

/** Opens the side menu, from the bar of any page, and has the focus again when the menu closes. */
export function MenuButton() {
  return (
    <IconButton
      icon={menuOutline}
      label="Open Navigation Menu"
      title="Navigation Menu"
      onClick={async ({ currentTarget: button }) => {
        const menu = await menuController.get('app-main-menu');
        menu?.addEventListener('ionDidClose', () => button.focus(), { once: true });
        await menu?.open();
      }}
    />
  );
}
