/*
 * Shows the form that posts the assembly or disassembly of a kit, with a preview of the components
 * that will move. Choosing a kit stores its id at once and reads its components afterwards; the
 * answer then enters the form values as `kit`. The preview, the batch fields, the serial number
 * warning and the checks all work from those values. A failed read is kept outside them, in
 * `unread`, and only serves to offer another attempt.
 */
import { IonSpinner } from '@ionic/react';
import { useMemo, useState } from 'react';
import { textOf } from '@/core/answers';
import { useApp } from '@/core/app-context';
import { formatQty } from '@/core/decimal';
import type { Location } from '@/core/lookups/locations';
import type { Item } from '@/core/product';
import { isUnanswered } from '@/core/request-failures';
import { useFirmSettings } from '@/core/settings';
import { Badge } from '@/shared/Badge';
import { kitActions } from '@/shared/code-tables/kits';
import { FailedRead } from '@/shared/FailedRead';
import { FormColumns } from '@/shared/form/FormColumns';
import { FormFields, FormSection } from '@/shared/form/FormFields';
import { FormSheet } from '@/shared/form/FormSheet';
import type { Field } from '@/shared/form/fields';
import { belongsInOpenYear } from '@/shared/form/open-year';
import { afresh } from '@/shared/form/opening';
import { useRecordForm } from '@/shared/form/record-form';
import { SaveButton } from '@/shared/form/SaveButton';
import type { ListDialogProps } from '@/shared/list/list-description';
import { kitQuantityField } from '../entry-fields';
import { GoodsRow } from '../GoodsRow';
import rows from '../GoodsRow.module.css';
import { placeOptions } from '../places';
import { useLocations } from '../store-reads';
import styles from './KitAssemblyModal.module.css';
import { KitPicker } from './KitPicker';
import {
  isBatchWise,
  isSerialWise,
  type KitValues,
  kitBody,
  kitChecks,
  kitMovements,
  newAssembly,
  serialRefusal,
  withKitNumber,
} from './kit-assembly';
import { readKit } from './kits';

/** Puts kits together out of their components, or takes them apart. */
export const KitAssemblyModal = afresh(AssemblySheet);

/**
 * Holds the form state and the reading of the chosen kit. The rules for numbers, checks and the
 * request body come from `kit-assembly`, so they can be tested without the sheet.
 */
function AssemblySheet({ isOpen, onClose, list }: ListDialogProps<object>) {
  const { session } = useApp();
  const places = useLocations();
  const form = useRecordForm<KitValues, object>(
    {
      path: 'stock-journal/kit-assembly',
      foundIn: 'Stock Journal',
      reads: [places],
      start: newAssembly,
      follow: withKitNumber,
      checks: kitChecks,
      confirm: ({ trans_date }) => belongsInOpenYear(trans_date, session),
      body: kitBody,
      texts: {
        alert: 'Kit Assembly',
        // The past tense is made by adding a "d", so "disassemble" reads "Kit disassembled
        // successfully!". An action that does not end in "e" would need another text.
        created: (_, { action }) => `Kit ${action}d successfully!`,
        failed: 'Kit assembly failed.',
        unread: 'Failed to load store locations:',
      },
      refusal: 'notice',
      notice: 2400,
      closing: 350,
      // It may stand there all the same, where the user is asked to look.
      onFailure: (failure) => isUnanswered(failure) && list.reload(),
    },
    { isOpen, onClose, onSaved: list.reload },
  );
  const { values, change, late } = form;
  /** The chosen kit while nobody knows what it is made of. */
  const [unread, setUnread] = useState<Item>();

  // Also serves as the retry in the preview, which calls it with the same kit again.
  const loadKitForAssembly = (chosen: Item) => {
    // The old components go together with the old id. Otherwise the preview would show the
    // previous kit during the read, and the check for a missing `kit` would not stop a save.
    change(() => ({ kit_id: textOf(chosen.id), kit: undefined }));
    // Must be cleared before the read: the preview shows its spinner only while no retry is
    // offered.
    setUnread(undefined);
    // A failure is logged and becomes an undefined answer, so the handler below needs one test for
    // a failed read and an empty answer.
    const read = readKit(textOf(chosen.id)).catch((failure) => {
      console.warn('Failed to load kit details:', failure);
    });
    late('kit').run(read, (answer) => {
      if (!answer) {
        setUnread(chosen);
        return;
      }
      // Where the answer lacks the kit's own item, the chosen one stands in. Its `stock_eff`
      // decides whether batch fields appear and whether serial numbers rule out the save.
      const kit = { ...answer, item: answer.item ?? chosen };
      // The number is worked out from values that already contain the new kit. Until then `kit` is
      // undefined, which does not count as batch-wise, and no number would be made.
      change((values) => ({ kit, ...withKitNumber({ ...values, kit }) }));
    });
  };

  const fields = useMemo(() => assemblyFields(places.rows), [places.rows]);
  const isAssembled = values.action === 'assemble';
  // While the kit is still being read it does not count as serial-wise, so the button stays
  // enabled; a save at that moment is refused by `kitChecks`.
  const canSave = values.kit_id !== '' && !isSerialWise(values);
  return (
    <FormSheet {...form.sheet} title="Product Kit Assembly" canSave={canSave}>
      <FormColumns>
        <div>
          <FormSection title="Assembly Details">
            <KitPicker
              value={values.kit_id}
              placeholder="Select Pre-Assembled Kit"
              onChoose={loadKitForAssembly}
            />
            <FormFields fields={fields} {...form.fields} />
          </FormSection>
          {isSerialWise(values) && (
            <p role="alert" className={styles.warning}>
              {serialRefusal.map((part, at) =>
                at % 2 ? <strong key={part}>{part}</strong> : part,
              )}
            </p>
          )}
        </div>
        <div>
          <ComponentPreview values={values} again={unread && (() => loadKitForAssembly(unread))} />
          <SaveButton canSave={canSave} busyText="Posting...">
            {isAssembled ? 'Assemble Kit' : 'Disassemble Kit'}
          </SaveButton>
        </div>
      </FormColumns>
    </FormSheet>
  );
}

/**
 * The presence of `again` is also the sign that the read has failed.
 */
interface ComponentPreviewProps {
  values: KitValues;
  /** Reads the kit once more, where that failed. */
  again: (() => void) | undefined;
}

/**
 * Shows a failed read, a read under way, a hint or the movements. As `kit` is cleared before each
 * read, the list is empty while the first two apply.
 */
function ComponentPreview({ values, again }: ComponentPreviewProps) {
  // These places only round what is shown; the totals are calculated before, in `kitMovements`.
  const { qty_decimal } = useFirmSettings();
  const movements = kitMovements(values);
  // Nothing stores that a read is running: it follows from a chosen id with neither a kit nor a
  // failure.
  const isReading = values.kit_id !== '' && !values.kit && !again;
  const isAssembled = values.action === 'assemble';
  return (
    <FormSection title={`Component Preview (${movements.length})`}>
      {again && <FailedRead again={again}>Failed to load kit details.</FailedRead>}
      {isReading && (
        <p className={rows.state}>
          <IonSpinner name="circular" aria-label="Loading" />
        </p>
      )}
      {!isReading && !again && movements.length === 0 && (
        <p className={rows.state}>Select a Pre-Assembled Kit to preview component movements.</p>
      )}
      {movements.length > 0 && (
        <ul className={rows.list}>
          {movements.map(({ key, name, unit, perKit, total, isBatchWise }) => (
            <li key={key}>
              <GoodsRow
                name={name}
                end={
                  <>
                    {isBatchWise && isAssembled && <Badge tone="primary">Auto FEFO</Badge>}
                    <Badge tone={isAssembled ? 'danger' : 'success'}>
                      {isAssembled ? 'OUT' : 'IN'}
                    </Badge>
                  </>
                }
              >
                {`Per Kit: ${formatQty(perKit, qty_decimal)} ${unit} • Total: `}
                <strong>{`${formatQty(total, qty_decimal)} ${unit}`}</strong>
              </GoodsRow>
            </li>
          ))}
        </ul>
      )}
    </FormSection>
  );
}

/**
 * Describes the inputs below the kit picker. The location "0" is the one a new form starts with,
 * so it has to be among the options even when no locations have been read. The batch fields depend
 * on `isBatchWise`, as does `kitBody`, so a value typed for one kit and hidden for the next is not
 * sent.
 */
function assemblyFields(locations: readonly Location[]): readonly Field<KitValues>[] {
  return [
    { kind: 'choice', key: 'action', label: 'Action', options: kitActions, width: 'full' },
    { ...kitQuantityField, width: 'half' },
    { kind: 'date', key: 'trans_date', label: 'JV Date', required: true, width: 'half' },
    {
      kind: 'choice',
      key: 'location_id',
      label: 'Location',
      options: [{ value: '0', label: 'Default Location' }, ...placeOptions(locations)],
      width: 'full',
    },
    {
      kind: 'text',
      key: 'batch_no',
      label: 'Batch No.',
      placeholder: 'KIT-YYYYMMDD-HHMM',
      shownWhen: isBatchWise,
      width: 'half',
    },
    {
      kind: 'date',
      key: 'expiry_date',
      label: 'Expiry Date',
      shownWhen: isBatchWise,
      width: 'half',
    },
    {
      kind: 'long-text',
      key: 'remark',
      label: 'Remark',
      placeholder: 'Optional remark',
      rows: 2,
      width: 'full',
    },
  ];
}
