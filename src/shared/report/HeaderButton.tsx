import { IonIcon } from '@ionic/react';
import { IconButton } from '../IconButton';
import { useIsWideWindow } from '../wide-window';

interface HeaderButtonProps {
  text: string;
  icon: string;
  disabled?: boolean;
  onClick: () => void;
}

/** Says in words what it does; on a phone there is room for its picture alone. */
export function HeaderButton({ text, icon, ...press }: HeaderButtonProps) {
  const isWide = useIsWideWindow();
  if (!isWide) return <IconButton icon={icon} label={text} {...press} />;
  return (
    <button type="button" className="nv-button" {...press}>
      <IonIcon icon={icon} aria-hidden="true" />
      {text}
    </button>
  );
}
