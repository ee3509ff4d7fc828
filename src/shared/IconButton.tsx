import { IonIcon } from '@ionic/react';
import type { ComponentProps } from 'react';

interface IconButtonProps extends Omit<ComponentProps<'button'>, 'type' | 'children'> {
  icon: string;
  /** What the button does: its name, and the hint under the pointer. */
  label: string;
}

/** A button that shows a picture alone. */
export function IconButton({ icon, label, className, ...attributes }: IconButtonProps) {
  return (
    <button
      type="button"
      className={className ? `nv-icon-button ${className}` : 'nv-icon-button'}
      title={label}
      aria-label={label}
      {...attributes}
    >
      <IonIcon icon={icon} aria-hidden="true" />
    </button>
  );
}
