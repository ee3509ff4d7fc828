/*
 * Lets the user pick a kit, an action and a quantity, and turns them into journal lines for the
 * caller. The choices live in the sheet's own state until the save handler runs: it checks them,
 * awaits readKit and works out the rows with kitLines. The handler then returns a function that
 * hands the rows over through onLoad, closes the sheet and notifies. The caller's journal is
 * touched at no earlier point, so a refused or failed load leaves it as it was.
 */
import { useState } from 'react';
import { textOf } from '@/core/answers';
import { toNumber } from '@/core/decimal';
import { describeApiError } from '@/core/failure-text';
import { itemName } from '@/core/product';
import { useFirmSettings } from '@/core/settings';
import { type KitAction, kitActions } from '@/shared/code-tables/kits';
import { notify } from '@/shared/feedback';
import { type Check, firstFailure, missing } from '@/shared/form/checks';
import { FormColumns } from '@/shared/form/FormColumns';
import { FormFields, FormSection } from '@/shared/form/FormFields';
import { FormSheet } from '@/shared/form/FormSheet';
import type { Field } from '@/shared/form/fields';
import { afresh } from '@/shared/form/opening';
import { refuse } from '@/shared/form/refuse';
import { SaveButton } from '@/shared/form/SaveButton';
import { useSaveGuard } from '@/shared/form/save-guard';
import { kitQuantityField } from '../entry-fields';
import { KitPicker } from '../kits/KitPicker';
import { kitLines, readKit } from '../kits/kits';
import type { JournalLine } from './stock-journal';

interface LoadKitSheetProps {
  isOpen: boolean;
  onClose: () => void;
  onLoad: (lines: readonly JournalLine[]) => void;
}

/** Puts a kit and its components into a journal, to be assembled or taken apart. */
export const LoadKitSheet = afresh(KitSheet);

interface KitEntries {
  kit_id: string;
  action: KitAction;
  qty: string;
}

const checks: readonly Check<KitEntries>[] = [
  missing('kit_id', 'Please select a Product Kit.'),
  {
    key: 'qty',
    message: 'Kit Qty must be greater than 0.',
    // Negated rather than written as qty <= 0, because a comparison with NaN is false: a text that
    // gives no number fails here too. '0' fails and '0.5' passes.
    fails: ({ qty }) => !(toNumber(qty) > 0),
  },
];

const fields: readonly Field<KitEntries>[] = [
  { kind: 'choice', key: 'action', label: 'Action', width: 'full', options: kitActions },
  { ...kitQuantityField, width: 'full' },
];

function KitSheet({ isOpen, onClose, onLoad }: LoadKitSheetProps) {
  const settings = useFirmSettings();
  // The quantity stays text while it is edited and becomes a number only in the check and in the
  // save handler.
  const [entries, setEntries] = useState<KitEntries>({ kit_id: '', action: 'assemble', qty: '1' });
  const guard = useSaveGuard(isOpen, {
    onFailure(failure) {
      const { message } = describeApiError(failure, 'Failed to load Product Kit rows.');
      void refuse({ message });
    },
  });

  // Gives undefined when the load is refused, and otherwise the closing steps as a function.
  const loadKitIntoJournal = async () => {
    const failed = firstFailure(checks, entries);
    if (failed) {
      void refuse(failed);
      return undefined;
    }
    const { item, kit_items } = await readKit(entries.kit_id);
    // A missing list of components and an empty one are refused alike, so kitLines gets at least
    // one component.
    if (!item || !kit_items?.length) {
      void refuse({ message: 'This Product Kit has no components configured.' });
      return undefined;
    }
    const lines = kitLines(
      item,
      kit_items,
      entries.action,
      toNumber(entries.qty),
      settings.amount_decimal,
    );
    // The rows are already worked out here, so this step reads no entries and waits for nothing.
    return () => {
      onLoad(lines);
      onClose();
      notify(`Loaded ${lines.length} rows for "${itemName(item)}".`, { tone: 'success' });
    };
  };

  // Saving is blocked until a kit is picked, both for the sheet and for its button.
  const isChosen = entries.kit_id !== '';
  return (
    <FormSheet
      isOpen={isOpen}
      title="Load Product Kit"
      onClose={onClose}
      onSave={loadKitIntoJournal}
      saveLabel="Load Rows"
      canSave={isChosen}
      savesOnEnter
      guard={guard}
    >
      <FormColumns leads>
        <div>
          <FormSection title="Select Pre-Assembled Kit">
            <KitPicker
              value={entries.kit_id}
              placeholder="Select Product Kit"
              onChoose={({ id }) => setEntries((current) => ({ ...current, kit_id: textOf(id) }))}
            />
            <FormFields
              fields={fields}
              values={entries}
              onChange={(key, value) => setEntries((current) => ({ ...current, [key]: value }))}
            />
          </FormSection>
          <SaveButton canSave={isChosen} busyText="Loading Rows...">
            Load Rows
          </SaveButton>
        </div>
      </FormColumns>
    </FormSheet>
  );
}
