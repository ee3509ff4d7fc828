import { menuController } from '@ionic/core/components';
import { IonIcon } from '@ionic/react';
import { menuOutline } from 'ionicons/icons';

/** Opens the side menu, from the bar of any page. */
export function MenuButton() {
  return (
    <button
      type="button"
      className="nv-icon-button"
      title="Navigation Menu"
      aria-label="Open Navigation Menu"
      onClick={() => void menuController.open('app-main-menu')}
    >
      <IonIcon icon={menuOutline} aria-hidden="true" />
    </button>
  );
}
