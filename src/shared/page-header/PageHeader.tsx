import { IonButtons, IonHeader, IonIcon, IonMenuButton, IonTitle, IonToolbar } from '@ionic/react';
import { arrowBackOutline } from 'ionicons/icons';
import { type MouseEvent, type PropsWithChildren, useState } from 'react';
import { useApp } from '@/core/app-context';
import { useGoBack } from '../use-go-back';
import styles from './PageHeader.module.css';
import { ProfilePopover } from './ProfilePopover';
import { initialsOf, profileOf } from './profile';

interface PageHeaderProps {
  title: string;
  /** The screen belongs to another one: a way back takes the place of the menu. */
  showBack?: boolean;
}

/** The bar above a full page. Its children are the screen's own buttons, at the right. */
export function PageHeader({
  title,
  showBack = false,
  children,
}: PropsWithChildren<PageHeaderProps>) {
  const { session } = useApp();
  const goBack = useGoBack();
  const [popoverEvent, setPopoverEvent] = useState<MouseEvent>();
  const { userName } = profileOf(session);
  return (
    <IonHeader>
      <IonToolbar>
        <IonButtons slot="start">
          {showBack ? (
            <button
              type="button"
              className={`nv-icon-button ${styles.back}`}
              aria-label="Back"
              title="Back"
              onClick={goBack}
            >
              <IonIcon icon={arrowBackOutline} aria-hidden="true" />
            </button>
          ) : (
            <IonMenuButton
              menu="app-main-menu"
              autoHide={false}
              aria-label="Open Navigation Menu"
              title="Navigation Menu"
            />
          )}
        </IonButtons>
        <IonTitle>{title}</IonTitle>
        <div slot="end" className={styles.end}>
          {children}
          <button
            type="button"
            className={styles.user}
            aria-haspopup="dialog"
            aria-label={`Profile of ${userName}`}
            title={userName}
            onClick={setPopoverEvent}
          >
            {initialsOf(userName)}
          </button>
        </div>
      </IonToolbar>
      <ProfilePopover popoverEvent={popoverEvent} onDismiss={() => setPopoverEvent(undefined)} />
    </IonHeader>
  );
}
