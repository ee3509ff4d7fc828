import { menuController } from '@ionic/core/components';
import { menuOutline } from 'ionicons/icons';
import { IconButton } from '../IconButton';

/** Opens the side menu, from the bar of any page. */
export function MenuButton() {
  return (
    <IconButton
      icon={menuOutline}
      label="Open Navigation Menu"
      title="Navigation Menu"
      onClick={() => void menuController.open('app-main-menu')}
    />
  );
}
