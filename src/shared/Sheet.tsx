import { IonModal } from '@ionic/react';
import { type ComponentProps, useEffect, useRef, useState } from 'react';
import { useHeldKeys } from './keys/typed-ahead';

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
export function Sheet(props: SheetProps) {
  const { isOpen, onClose, label, className = '', onDidPresent, ...modal } = props;
  // The toolkit stacks its sheets in the order in which they came to the page, not in which they
  // open: this one comes with its opening.
  const [isThere, setThere] = useState(isOpen);
  if (isOpen && !isThere) setThere(true);
  const [isStanding, setStanding] = useState(false);
  useHeldKeys(isOpen !== isStanding);
  const element = useRef<HTMLIonModalElement>(null);
  // Once it stands, the toolkit keeps the name that a sheet came with.
  useEffect(() => {
    const dialog = isStanding && element.current?.shadowRoot?.querySelector('[role="dialog"]');
    if (dialog && label) dialog.setAttribute('aria-label', label);
  }, [isStanding, label]);
  if (!isThere) return null;
  return (
    <IonModal
      {...modal}
      ref={element}
      className={`nv-sheet ${className}`}
      isOpen={isOpen}
      // Ready for typing at once; the theme lets it appear softly.
      animated={false}
      aria-label={label}
      onDidPresent={(event) => {
        onDidPresent?.(event);
        setStanding(true);
      }}
      onDidDismiss={() => {
        // The toolkit is still moving its sheet out of the page.
        setTimeout(() => {
          setThere(false);
          setStanding(false);
          if (isOpen) onClose();
        });
      }}
    />
  );
}
