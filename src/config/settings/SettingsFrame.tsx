import { IonContent, IonFooter, IonHeader, IonPage } from '@ionic/react';
import { arrowBack } from 'ionicons/icons';
import { type ReactNode, useEffect, useRef } from 'react';
import { IconButton } from '@/shared/IconButton';
import { PullToRefresh } from '@/shared/PullToRefresh';
import { WindowTitle } from '@/shared/page-header/WindowTitle';
import { InsteadOfRows } from '@/shared/report/InsteadOfRows';
import { useGoBack } from '@/shared/use-go-back';
import { useIsLowWindow } from '@/shared/wide-window';
import type { Closure } from './closure';
import styles from './settings.module.css';

interface SettingsFrameProps {
  title: string;
  /** Where Back leads when the window began here. */
  backPath?: string;
  /** Takes the place of everything but the way back. */
  closure: Closure | undefined;
  refresh: () => Promise<unknown>;
  tabs?: ReactNode;
  /** The open tab. Each begins at its top. */
  tab?: string;
  save?: ReactNode;
  foot?: ReactNode;
  children: ReactNode;
}

/** The page around the settings, whichever of them are open. */
export function SettingsFrame({
  title,
  backPath,
  closure,
  refresh,
  tabs,
  tab,
  save,
  foot,
  children,
}: SettingsFrameProps) {
  const goBack = useGoBack(backPath);
  const content = useRef<HTMLIonContentElement>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the tab alone says when.
  useEffect(() => void content.current?.scrollToTop(), [tab]);
  const isLow = useIsLowWindow();
  const footer = !closure && foot && <IonFooter className={styles.foot}>{foot}</IonFooter>;
  return (
    <IonPage>
      <IonHeader>
        <div className="nv-title-bar">
          <IconButton icon={arrowBack} label="Back" onClick={goBack} />
          <h1>{title}</h1>
          <WindowTitle screen={title} />
          {!closure && save}
        </div>
        {!closure && tabs}
      </IonHeader>
      <IonContent ref={content}>
        {!closure && <PullToRefresh refresh={refresh} />}
        <div className={styles.page}>
          {closure ? (
            <InsteadOfRows icon={closure.icon} heading={closure.title} text={closure.message} />
          ) : (
            children
          )}
        </div>
        {isLow && footer}
      </IonContent>
      {!isLow && footer}
    </IonPage>
  );
}
