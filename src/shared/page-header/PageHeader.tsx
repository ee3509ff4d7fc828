import { IonHeader } from '@ionic/react';
import { arrowBack } from 'ionicons/icons';
import { type MouseEvent, type PropsWithChildren, useState } from 'react';
import { useApp } from '@/core/app-context';
import { IconButton } from '../IconButton';
import { useGoBack } from '../use-go-back';
import { MenuButton } from './MenuButton';
import styles from './PageHeader.module.css';
import { ProfilePopover } from './ProfilePopover';
import { initialsOf, profileOf } from './profile';
import { WindowTitle } from './WindowTitle';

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
      <div className="nv-title-bar">
        {showBack ? <IconButton icon={arrowBack} label="Back" onClick={goBack} /> : <MenuButton />}
        <h1>{title}</h1>
        <WindowTitle screen={title} />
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
      <ProfilePopover popoverEvent={popoverEvent} onDismiss={() => setPopoverEvent(undefined)} />
    </IonHeader>
  );
}
