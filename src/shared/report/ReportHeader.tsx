import { IonHeader, IonIcon } from '@ionic/react';
import { arrowBack } from 'ionicons/icons';
import type { ReactNode } from 'react';
import { useGoBack } from '../use-go-back';

interface ReportHeaderProps {
  title: string;
  backPath: string;
  /** Buttons at the end. */
  children: ReactNode;
}

export function ReportHeader({ title, backPath, children }: ReportHeaderProps) {
  const goBack = useGoBack(backPath);
  return (
    <IonHeader>
      <div className="nv-title-bar">
        <HeaderButton text="Back" icon={arrowBack} onClick={goBack} />
        <h1>{title}</h1>
        {children}
      </div>
    </IonHeader>
  );
}

interface HeaderButtonProps {
  text: string;
  icon: string;
  isDisabled?: boolean;
  onClick: () => void;
}

export function HeaderButton({ text, icon, isDisabled, onClick }: HeaderButtonProps) {
  return (
    <button
      type="button"
      className="nv-icon-button"
      title={text}
      aria-label={text}
      disabled={isDisabled}
      onClick={onClick}
    >
      <IonIcon icon={icon} aria-hidden="true" />
    </button>
  );
}
