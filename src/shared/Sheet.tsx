import { IonModal } from '@ionic/react';
import { type ComponentProps, useState } from 'react';

interface SheetProps
  extends Pick<ComponentProps<typeof IonModal>, 'canDismiss' | 'onDidPresent' | 'children'> {
  isOpen: boolean;
  /** The owner closes by `isOpen`. It is also told when a sheet beneath took this one along. */
  onClose: () => void;
  /** Its name for screen readers. */
  label?: string;
  className?: string;
}

/** What lies over the whole page until it is closed. */
export function Sheet({ isOpen, onClose, label, className = '', ...modal }: SheetProps) {
  // The toolkit stacks its sheets in the order in which they came to the page, not in which they
  // open: this one comes with its opening.
  const [isThere, setThere] = useState(isOpen);
  if (isOpen && !isThere) setThere(true);
  if (!isThere) return null;
  return (
    <IonModal
      {...modal}
      className={`nv-sheet ${className}`}
      isOpen={isOpen}
      // Ready for typing at once; the theme lets it appear softly.
      animated={false}
      aria-label={label}
      onDidDismiss={() => {
        setThere(false);
        if (isOpen) onClose();
      }}
    />
  );
}
