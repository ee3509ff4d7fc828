/*
 * Asks in an Ionic alert for the name of a new country or state, and for a state also an optional
 * code. The parent opens it by passing a `place` and has to clear that in `onClose`. The typed
 * texts leave through `onAdd`, which runs before the alert closes.
 */
import { IonAlert } from '@ionic/react';

export interface NewPlace {
  kind: 'country' | 'state';
  /** What was searched for in vain. */
  name: string;
}

interface AddPlaceDialogProps {
  place: NewPlace | undefined;
  onClose: () => void;
  onAdd: (kind: NewPlace['kind'], name: string, code: string) => void;
}

/** Asks for a country or a state that the lists lack. */
export function AddPlaceDialog({ place, onClose, onAdd }: AddPlaceDialogProps) {
  const isState = place?.kind === 'state';
  const attributes = { onKeyDown: addOnEnter };
  const name = {
    name: 'name',
    value: place?.name,
    placeholder: isState ? 'State name' : 'Country name',
    attributes,
  };
  const code = { name: 'code', placeholder: 'State GST code (optional, e.g. 24)', attributes };
  return (
    <IonAlert
      isOpen={place !== undefined}
      header={isState ? 'Add New State' : 'Add New Country'}
      inputs={isState ? [name, code] : [name]}
      buttons={[
        { text: 'Cancel', role: 'cancel' },
        {
          text: 'Add',
          cssClass: addButton,
          handler: (typed: { name: string; code?: string }) => {
            // Returning false keeps the alert open, so a name of blanks alone adds nothing. The
            // alert for a country has no code input, hence the empty code.
            if (!place || !typed.name.trim()) return false;
            onAdd(place.kind, typed.name, typed.code ?? '');
            return true;
          },
        },
      ]}
      onDidPresent={({ target }) => {
        const alert = target as HTMLElement;
        // The alert takes the focus for itself right after this event.
        setTimeout(() => alert.querySelector('input')?.focus());
      }}
      onDidDismiss={onClose}
    />
  );
}

const addButton = 'nv-add-place';

/**
 * Enter clicks the real Add button, found by its class, so the handler's check and the closing run
 * as for a tap.
 */
function addOnEnter({ key, target }: KeyboardEvent) {
  const alert = (target as HTMLElement).closest('ion-alert');
  if (key === 'Enter') alert?.querySelector<HTMLElement>(`.${addButton}`)?.click();
}
