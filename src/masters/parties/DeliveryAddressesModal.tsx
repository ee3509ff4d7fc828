/*
 * Shows one sheet with the form for a delivery address on top and the saved addresses below it.
 * `useDeliveryAddresses` holds the entries, the lists and the saving, while this component keeps
 * only the place that is being added. Edit copies a saved address into the form, and the same
 * button then updates it instead of adding one. A country or state missing from the lists goes
 * through `AddPlaceDialog` to `form.addPlace`.
 */
import { useMemo, useRef, useState } from 'react';
import { FailedRead } from '@/shared/FailedRead';
import { FormFields, FormSection } from '@/shared/form/FormFields';
import { FormSheet } from '@/shared/form/FormSheet';
import { afresh } from '@/shared/form/opening';
import { AddPlaceDialog, type NewPlace } from './AddPlaceDialog';
import { AddressRows } from './AddressRows';
import { addressFields } from './address-fields';
import styles from './DeliveryAddressesModal.module.css';
import { type DeliveryAddressesProps, useDeliveryAddresses } from './use-delivery-addresses';

/** The places that a party's goods are shipped to. */
export const DeliveryAddressesModal = afresh(DeliveryAddresses, (props) => props.partyId);

function DeliveryAddresses(props: DeliveryAddressesProps) {
  const form = useDeliveryAddresses(props);
  // `save` can be absent, which disables the button. The guard is also locked during a delete, so
  // the label says "Saving..." only while `deletingId` is empty.
  const { guard, list, addresses, edited, deletingId, save } = form;
  const { countries, states } = form.places;
  // Undefined means that the dialog is closed.
  const [newPlace, setNewPlace] = useState<NewPlace>();
  const top = useRef<HTMLDivElement>(null);
  // Rebuilt only when a list changes. `setNewPlace` is stable between renders and needs no place
  // among the dependencies.
  const fields = useMemo(
    () =>
      addressFields({
        countries,
        states,
        // The text that was searched for becomes the name the dialog starts with.
        addCountry: (name) => setNewPlace({ kind: 'country', name }),
        addState: (name) => setNewPlace({ kind: 'state', name }),
      }),
    [countries, states],
  );

  return (
    <FormSheet
      isOpen={props.isOpen}
      title={props.partyName || 'Delivery Addresses'}
      onClose={props.onClose}
      onSave={save}
      guard={guard}
    >
      <div ref={top}>
        <FormSection title={edited ? 'Edit Delivery Address' : 'Add Delivery Address'}>
          <FormFields fields={fields} {...form.fields} />
        </FormSection>
      </div>
      <div className={styles.buttons}>
        <button
          type="button"
          className="nv-button nv-primary"
          disabled={!save}
          onClick={() => save && guard.run(save)}
        >
          {guard.locked && !deletingId
            ? 'Saving...'
            : `${edited ? 'Update' : 'Save'} Delivery Address`}
        </button>
        {edited && (
          <button type="button" className="nv-button" onClick={() => form.fill()}>
            Cancel Edit
          </button>
        )}
      </div>
      <FormSection title={`Saved Addresses (${addresses.length})`}>
        {list.isLoading && <p className={styles.empty}>Loading addresses...</p>}
        {list.error && (
          <FailedRead error={list.error} again={list.again}>
            The addresses could not be read.
          </FailedRead>
        )}
        {!list.isLoading && !list.error && addresses.length === 0 && (
          <p className={styles.empty}>
            No delivery addresses found
            <br />
            Fill out the form above and tap Save.
          </p>
        )}
        {addresses.length > 0 && (
          <AddressRows
            addresses={addresses}
            editedId={form.fields.values.id}
            deletingId={deletingId}
            onEdit={(address) => {
              // The form stands above the list and may be out of view, so it is scrolled to after
              // filling. `preventScroll` matters: a plain focus would jump there at once and spoil
              // the smooth scroll.
              form.fill(address);
              top.current?.scrollIntoView({ behavior: 'smooth' });
              top.current?.querySelector('input')?.focus({ preventScroll: true });
            }}
            onDelete={(address) => void form.remove(address)}
          />
        )}
      </FormSection>
      <AddPlaceDialog
        place={newPlace}
        onClose={() => setNewPlace(undefined)}
        onAdd={form.addPlace}
      />
    </FormSheet>
  );
}
