/*
 * Lets the user pick one of the party's delivery addresses for the document and manage them in a
 * sheet. The addresses and the state of their reading come from document.shipTo, and the choice is
 * written back to ship_to_id. What the sheet reports as changed goes to take. While the addresses
 * are loading, the select shows only a loading entry, and after a failed read an error with a way
 * to try again appears below it.
 */
import { IonSpinner } from '@ionic/react';
import { useId, useState } from 'react';
import { textOf } from '@/core/answers';
import { FailedRead } from '../FailedRead';
import { withChosen } from '../form/options';
import { SheetOnDemand } from '../SheetOnDemand';
import type { ShipToRule } from './document-form';
import type { DocumentValues } from './document-values';
import styles from './ShipToField.module.css';
import { addressLabel } from './ship-to';
import type { DocumentWork } from './use-document';

interface ShipToFieldProps {
  document: DocumentWork;
  values: DocumentValues;
  rule: ShipToRule;
}

/** The choice among the party's delivery addresses, which can be changed on the spot. */
export function ShipToField({ document, values, rule }: ShipToFieldProps) {
  const id = useId();
  // Undefined until Manage is first used, so that the sheet is not mounted before. After that,
  // false keeps it mounted but closed.
  const [managing, setManaging] = useState<boolean>();
  const { addresses, error, again, take } = document.shipTo;
  // A document can be in sight before anything was read beside it.
  const isLoading = document.shipTo.isLoading || document.sheet.read?.isLoading === true;
  // While loading, the select shows an empty value in place of ship_to_id, but the stored choice
  // stays untouched and appears again once the options are there.
  const { party_id, party_name, ship_to_id } = values;
  // The first option stands for no chosen address. Its label says that there are no addresses only
  // when the list is empty without an error, since a failed read does not prove that the party has
  // none. The chosen id is passed along with a label made from it, such as "Address #7".
  const options = withChosen(
    [
      { value: '', label: addresses.length > 0 || error ? rule.none : rule.empty },
      ...addresses.map((address) => ({ value: textOf(address.id), label: addressLabel(address) })),
    ],
    ship_to_id,
    `Address #${ship_to_id}`,
  );
  const Sheet = rule.sheet;
  return (
    <div className={styles.field} data-field="ship_to_id">
      <div className={`nv-label ${styles.head}`}>
        <label htmlFor={id}>Ship To</label>
        {isLoading && <IonSpinner name="circular" aria-label={rule.loading} />}
        <button
          type="button"
          className="nv-link"
          // Neither this nor the choice is ever off: Tab would lead elsewhere until the addresses have come.
          onClick={() => isLoading || setManaging(true)}
        >
          Manage
        </button>
      </div>
      <select
        id={id}
        className="nv-input"
        value={isLoading ? '' : ship_to_id}
        onChange={({ currentTarget }) => {
          // Read at once and not inside the updater, which may run later, when the select can
          // already show another value.
          const chosen = currentTarget.value;
          // Spreads the values current at that time, so that a change made since this draw is not
          // overwritten.
          document.change((current) => ({ ...current, ship_to_id: chosen }));
        }}
      >
        {isLoading ? (
          <option value="">{rule.loading}</option>
        ) : (
          options.map(({ value, label }) => (
            <option key={value} value={value}>
              {label}
            </option>
          ))
        )}
      </select>
      {error !== null && (
        <FailedRead error={error} again={again}>
          The delivery addresses could not be read.
        </FailedRead>
      )}
      {managing !== undefined && (
        <SheetOnDemand>
          <Sheet
            isOpen={managing}
            onClose={() => setManaging(false)}
            partyId={party_id}
            partyName={party_name}
            onChanged={take}
          />
        </SheetOnDemand>
      )}
    </div>
  );
}
