/*
 * Shows the form for one e-bill tab and the buttons that act on it. Values and their changes come
 * from `draft`, while errors, the lock and the requests come from `work`; the component keeps no
 * state of its own. The tab selects the sections and the operations, and `useLists` supplies the
 * choices and conditions from which the sections are built. The draft is also handed down through
 * `DistanceFinder`, so that the distance field can start a measurement.
 */
import { useMemo } from 'react';
import type { JsonRecord } from '@/core/json';
import { FormFields, FormSection } from '../form/FormFields';
import type { Option } from '../form/fields';
import { SaveButton } from '../form/SaveButton';
import { DistanceFinder } from './DistanceInput';
import styles from './EBillModal.module.css';
import { type EBillLists, eInvoiceSections, ewayBillSections } from './e-bill-fields';
import { eBillOperations } from './e-bill-operations';
import type { EBillTab } from './e-bills';
import type { EBillSheetDraft } from './use-e-bill-draft';
import type { EBillWork } from './use-e-bill-operations';

interface EBillFilingProps {
  tab: EBillTab;
  record: JsonRecord;
  draft: EBillSheetDraft;
  work: EBillWork;
}

/**
 * Has the same keys as the `eBillOperations` read below, so one tab name selects both the fields
 * and the requests.
 */
const tabs = {
  eway: { sectionsOf: ewayBillSections, json: 'Download E-Way JSON' },
  einv: { sectionsOf: eInvoiceSections, json: 'Download E-Invoice JSON' },
};

/** The fields of an e-way bill or an e-invoice, and what can be done with them. */
export function EBillFiling({ tab, record, draft, work }: EBillFilingProps) {
  const { values, change } = draft;
  const { guard, errors, forgetError, run } = work;
  const { sectionsOf, json } = tabs[tab];
  const operations = eBillOperations[tab];
  const { bill } = operations;

  const lists = useLists(draft);
  // Holds only because `useLists` returns the same object until something in it changes; a fresh
  // object would rebuild the sections at every keystroke.
  const sections = useMemo(() => sectionsOf(lists), [sectionsOf, lists]);
  // The explicit type keeps these buttons from submitting a form around them; generating is left
  // to `SaveButton`.
  const button = (text: string, press: () => void, look = '') => (
    <button type="button" className={`nv-button ${look}`} disabled={guard.locked} onClick={press}>
      {text}
    </button>
  );
  return (
    <DistanceFinder value={draft}>
      <div className={styles.sections}>
        {sections.map(({ title, fields, isAddress }) => (
          <div key={title} data-address={isAddress}>
            <FormSection title={title}>
              <FormFields
                fields={fields}
                values={values}
                errors={errors}
                onChange={(key, value) => {
                  // A message about the old value goes as soon as the field is edited.
                  forgetError(key);
                  change(key, value);
                }}
              />
            </FormSection>
          </div>
        ))}
      </div>
      <div className={styles.buttons}>
        {bill.isThere(record) && (
          <>
            {button(`Download ${bill.name} PDF`, () => work.downloadPdf(bill))}
            {button(
              `Cancel ${bill.registered}`,
              () => void work.askToCancel(operations),
              'nv-danger',
            )}
          </>
        )}
        <SaveButton>{`Generate ${bill.registered}`}</SaveButton>
        {button(json, () => run(operations.downloadJson))}
      </div>
    </DistanceFinder>
  );
}

/** Kept as long as nothing in them changes: long lists of places are drawn with each new one. */
function useLists({ values, countries, states }: EBillSheetDraft): EBillLists {
  // Reduced to a yes or no before the memo: typing a second character into `transport_id` leaves
  // this false, so the lists stay. Spaces alone count as empty.
  const needsVehicle = values.transport_id.trim() === '';
  const bringsEwayBill = values.ewb_status === '1';
  return useMemo(() => {
    // Built once for all countries, so that asking twice for one country gives the same array.
    const options = new Map<string, Option[]>();
    for (const [country, rows] of Object.entries(states)) {
      options.set(
        country,
        rows.map(({ id, name, gst_statecode: code }) => ({
          value: id,
          label: code ? `${name} (${code})` : name,
        })),
      );
    }
    return {
      countries: countries.map(({ id, name }) => ({ value: id, label: name })),
      // A country whose states are not in the draft gets the shared empty list, not a new one at
      // each call.
      statesOf: (country) => options.get(country) ?? noStates,
      needsVehicle,
      bringsEwayBill,
    };
  }, [countries, states, needsVehicle, bringsEwayBill]);
}

const noStates: readonly Option[] = [];
