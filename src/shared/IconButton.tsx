import { IonIcon } from '@ionic/react';
import type { ComponentProps } from 'react';

interface IconButtonProps extends Omit<ComponentProps<'button'>, 'type'> {
  icon: string;
  /** What the button does: its name, and the hint under the pointer. */
  label: string;
}

/** A button that shows a picture alone, or in its place a child, as long as there is one. */
export function IconButton({ icon, label, className, children, ...attributes }: IconButtonProps) {
  return (
    <button
      type="button"
      className={className ? `nv-icon-button ${className}` : 'nv-icon-button'}
      title={label}
      aria-label={label}
      {...attributes}
    >
      {children || <IonIcon icon={icon} aria-hidden="true" />}
    </button>
  );
}
