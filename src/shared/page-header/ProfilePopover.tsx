/*
 * Draws the popover of the header's user button: the profile texts with their fallbacks, shortcuts
 * to other screens, and the logout. Whether it is open is the parent's state: a click event opens
 * it, and the dismissal reported through onDismiss lets the parent clear that event. A press on a
 * shortcut or on the logout dismisses the popover first and only then navigates or asks to sign
 * out.
 */
import { IonIcon, IonPopover } from '@ionic/react';
import {
  businessOutline,
  helpBuoyOutline,
  keyOutline,
  logOutOutline,
  logoWhatsapp,
  pulseOutline,
  swapHorizontalOutline,
} from 'ionicons/icons';
import { type MouseEvent, useRef } from 'react';
import { useNavigate } from 'react-router';
import { useApp } from '@/core/app-context';
import { useSignOut } from '../sign-out';
import { Avatar } from './Avatar';
import styles from './ProfilePopover.module.css';
import { profileOf } from './profile';

/**
 * Without isOpenToAll an entry is shown only if canOpen accepts its path. The labels serve as
 * React keys, so they must differ; paths may lead to one screen, as the two settings entries do
 * with and without a tab.
 */
const shortcuts = [
  { label: 'Change Password', path: '/users/list', icon: keyOutline },
  { label: 'Activity Log', path: '/reports', icon: pulseOutline },
  {
    label: 'WhatsApp Settings',
    path: '/configuration/settings?tab=whatsapp',
    icon: logoWhatsapp,
    isOpenToAll: true,
  },
  {
    label: 'Support Tickets',
    path: '/configuration/settings',
    icon: helpBuoyOutline,
    isOpenToAll: true,
  },
  { label: 'Change Firm', path: '/firm', icon: swapHorizontalOutline },
];

interface ProfilePopoverProps {
  /** The click that opened it, which also says where it stands. */
  popoverEvent: MouseEvent | undefined;
  /**
   * Called once the popover has gone; the parent has to clear popoverEvent here, so that isOpen
   * follows and a later click opens it anew.
   */
  onDismiss: () => void;
}

/** Who is signed in, whose books are open, and the ways to the account. */
export function ProfilePopover({ popoverEvent, onDismiss }: ProfilePopoverProps) {
  // Lets the buttons dismiss the element itself and wait for the end of it, which a change of
  // isOpen alone would not offer.
  const popover = useRef<HTMLIonPopoverElement>(null);
  const navigate = useNavigate();
  const signOut = useSignOut();
  const { session, canOpen } = useApp();
  const { userName, role, firmName, year } = profileOf(session);
  // What follows waits: the header, and the popover with it, may be gone with the next screen.
  const close = async () => void (await popover.current?.dismiss());

  return (
    <IonPopover
      ref={popover}
      isOpen={popoverEvent !== undefined}
      event={popoverEvent?.nativeEvent}
      onDidDismiss={onDismiss}
      animated={false}
      side="bottom"
      alignment="end"
      className={styles.popover}
      aria-label="Profile"
    >
      <div className={styles.card}>
        <header>
          <Avatar userName={userName} />
          <strong>{userName}</strong>
          <span className={styles.badge}>{role}</span>
        </header>
        <p className={styles.firm}>
          <IonIcon icon={businessOutline} aria-hidden="true" />
          <span title={firmName}>{firmName}</span>
          <span className={styles.badge}>{year}</span>
        </p>
        {shortcuts
          .filter(({ path, isOpenToAll }) => isOpenToAll || canOpen(path))
          .map(({ label, path, icon }) => (
            <button
              key={label}
              type="button"
              onClick={async () => {
                await close();
                navigate(path);
              }}
            >
              <IonIcon icon={icon} aria-hidden="true" />
              {label}
            </button>
          ))}
        <button
          type="button"
          className={styles.logout}
          onClick={async () => {
            await close();
            await signOut({
              title: 'Sign Out',
              message: 'Are you sure you want to log out of Norvane?',
            });
          }}
        >
          <IonIcon icon={logOutOutline} aria-hidden="true" />
          Logout
        </button>
      </div>
    </IonPopover>
  );
}
