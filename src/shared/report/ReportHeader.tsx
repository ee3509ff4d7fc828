/*
 * Draws the bar on top of a report screen, with the way back at the start and the caller's buttons
 * at the end.
 */
import { IonHeader } from '@ionic/react';
import { arrowBack } from 'ionicons/icons';
import type { ReactNode } from 'react';
import { IconButton } from '../IconButton';
import { WindowTitle } from '../page-header/WindowTitle';
import { useGoBack } from '../use-go-back';
import styles from './ReportHeader.module.css';

interface ReportHeaderProps {
  /**
   * Used twice: as the heading and, through WindowTitle, as the name of the screen.
   */
  title: string;
  backPath: string;
  /** Buttons at the end. */
  children?: ReactNode;
}

export function ReportHeader({ title, backPath, children }: ReportHeaderProps) {
  const goBack = useGoBack(backPath);
  return (
    <IonHeader>
      <div className={`nv-title-bar ${styles.bar}`}>
        <IconButton icon={arrowBack} label="Back" onClick={goBack} />
        <h1>{title}</h1>
        <WindowTitle screen={title} />
        <div className={styles.buttons}>{children}</div>
      </div>
    </IonHeader>
  );
}
