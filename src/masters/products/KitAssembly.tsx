/*
 * Books the assembly or disassembly of a product kit from within the kit's form. The user's
 * entries live in local state and are also kept per session, so they return at the next opening.
 * Pressing the button raises the posting flag, asks for confirmation, checks quantity, date and
 * financial year, and then sends the request. The parent hears when posting starts and ends, and
 * when the stock may have changed.
 */
import { useMemo, useState } from 'react';
import { useApp } from '@/core/app-context';
import { toNumber } from '@/core/decimal';
import { newVoucherDate } from '@/core/financial-years';
import { type Location, loadLocations } from '@/core/lookups/locations';
import { isUnanswered } from '@/core/request-failures';
import { type KitAction, type KitAssemblyRequest, kitActions } from '@/shared/code-tables/kits';
import { confirm, notify } from '@/shared/feedback';
import { FormFields, FormSection } from '@/shared/form/FormFields';
import { tellFailedSave } from '@/shared/form/failed-save';
import type { CustomFieldProps, Field } from '@/shared/form/fields';
import { keptEntries } from '@/shared/form/kept-entries';
import { belongsInOpenYear } from '@/shared/form/open-year';
import { withChosen } from '@/shared/form/options';
import { saveRecord } from '@/shared/form/record-save';
import { refuse } from '@/shared/form/refuse';
import { SaveButton } from '@/shared/form/SaveButton';
import type { Save } from '@/shared/form/save-guard';
import { useLookup } from '@/shared/reads';
import styles from './ProductKitModal.module.css';

interface AssemblyEntries {
  action: KitAction;
  /**
   * Text as typed. It is turned into a number only for the check and the request.
   */
  kit_qty: string;
  /** Empty until somebody sets it: that of any new voucher by then. */
  trans_date: string;
  /** "0" for the default one. */
  location_id: string;
}

/**
 * What a session starts with before anything has been changed. The date is blank, so that no
 * particular day is carried along.
 */
const lastEntries = keptEntries<AssemblyEntries>({
  action: 'assemble',
  kit_qty: '1',
  trans_date: '',
  location_id: '0',
});

interface KitAssemblyProps {
  kitItemId: string;
  name: string;
  /**
   * A kit with serial numbers cannot be posted here. The button is disabled and a hint points to
   * the stock journal.
   */
  hasSerials: boolean;
  hasComponents: boolean;
  /** From the question until the answer. */
  isPosting: boolean;
  /**
   * Called with true before the question is put, and with false however the attempt ends.
   */
  onPosting: (isPosting: boolean) => void;
  onPosted: () => void;
}

const title = 'Product Kit';
const duration = 2400;

/** Puts kits together out of their stored components, or takes them apart. */
export function KitAssembly(props: KitAssemblyProps) {
  const { kitItemId, name, hasSerials, hasComponents, isPosting, onPosting, onPosted } = props;
  const { session } = useApp();
  const [entries, setEntries] = useState(() => {
    // The filled-in date goes into the local state only. The kept one stays blank, and a later
    // opening gets the date that is right by then.
    const kept = lastEntries.of(session);
    return { ...kept, trans_date: kept.trans_date || newVoucherDate() };
  });
  const { action, kit_qty, trans_date, location_id } = entries;
  const locations = useLookup('stock-journal/locations', loadLocations);
  const fields = useMemo(() => assemblyFields(locations ?? []), [locations]);

  const onChange: CustomFieldProps<AssemblyEntries>['change'] = (key, value) => {
    // Builds on what was kept and not on the entries shown. Otherwise changing the quantity would
    // also keep the filled-in date, as though somebody had chosen it.
    lastEntries.keep(session, { ...lastEntries.of(session), [key]: value });
    setEntries((current) => ({ ...current, [key]: value }));
  };

  const deed = action === 'assemble' ? 'Assemble' : 'Disassemble';
  const quickKitAssembly: Save = async () => {
    const isSure = await confirm({
      title: `Confirm Kit ${action === 'assemble' ? 'Assembly' : 'Disassembly'}`,
      message: `${deed} ${kit_qty} unit(s) of "${name}"?`,
      action: 'Confirm',
    });
    // Until here nothing has been checked or sent, so declining leaves everything as it was.
    if (!isSure) return undefined;
    // Refuses "0" and "-2" alike. Written as a negation, the test would catch NaN too, which "<=
    // 0" would let through.
    if (!(toNumber(kit_qty) > 0)) {
      void refuse({ key: 'kit_qty', message: 'Assembly quantity must be greater than 0.' }, title);
      return undefined;
    }
    if (!trans_date) {
      void refuse({ key: 'trans_date', message: 'Date is required.' }, title);
      return undefined;
    }
    // Awaited before the request is built, so nothing is sent for a date that does not belong in
    // the open year.
    if (!(await belongsInOpenYear(trans_date, session))) return undefined;
    // The entries are text, and the service gets numbers. Location "0" goes out as 0, the default
    // one.
    const request: KitAssemblyRequest = {
      kit_item_id: Number(kitItemId),
      action,
      qty: toNumber(kit_qty),
      trans_date,
      location_id: Number(location_id),
    };
    try {
      const path = 'stock-journal/kit-assembly';
      const sent = await saveRecord({ path, foundIn: 'Stock Journal' }, request, '');
      // Without a result there is nothing to announce, so neither the success notice nor onPosted
      // follows.
      if (!sent) return undefined;
    } catch (failure) {
      const fallback = 'Kit assembly failed.';
      tellFailedSave(failure, { fallback, title, refusal: 'notice', notice: duration });
      // It may have been booked all the same: the stock tells.
      if (isUnanswered(failure)) onPosted();
      return undefined;
    }
    // The code of the action ends in "e", so adding a "d" is enough: "assemble" gives "Kit
    // assembled successfully!".
    notify(`Kit ${action}d successfully!`, { tone: 'success', duration });
    onPosted();
    // What was changed in the kit itself is still to be saved.
    return undefined;
  };
  // Wraps the whole attempt in the posting flag. The finally clause lowers it after a declined
  // question, a refused entry or a failure as well, or the button would stay at "Posting...".
  const assemble: Save = async () => {
    onPosting(true);
    try {
      return await quickKitAssembly();
    } finally {
      onPosting(false);
    }
  };

  return (
    <FormSection title="Quick Kit Assembly / Disassembly">
      {/* They stand there the next time, and are no entries of the kit. */}
      <div onInput={(event) => event.stopPropagation()}>
        <FormFields fields={fields} values={entries} onChange={onChange} />
      </div>
      <div className={styles.post}>
        <SaveButton
          onSave={assemble}
          canSave={!hasSerials && hasComponents}
          busyText={isPosting ? 'Posting...' : undefined}
        >
          {`${deed} Kit Now`}
        </SaveButton>
        {hasSerials && <p>Serial-wise tracking detected. Use Stock Journal → Load Product Kit.</p>}
      </div>
    </FormSection>
  );
}

function assemblyFields(locations: readonly Location[]): readonly Field<AssemblyEntries>[] {
  // The default location stands first and matches the starting entry "0". It is the only choice
  // until the locations have been read.
  const places = [
    { value: '0', label: 'Default Location' },
    ...locations.map(({ id, location_name }) => ({ value: String(id), label: location_name })),
  ];
  return [
    { kind: 'choice', key: 'action', label: 'Action', options: kitActions, width: 'full' },
    // What is typed below zero is refused, and not turned around.
    { kind: 'number', key: 'kit_qty', label: 'Kit Qty', signed: true, width: 'quarter' },
    { kind: 'date', key: 'trans_date', label: 'Date', width: 'quarter' },
    {
      kind: 'choice',
      key: 'location_id',
      label: 'Location',
      // The last one chosen may have gone since.
      options: ({ location_id }) => withChosen(places, location_id, `Location #${location_id}`),
      width: 'full',
    },
  ];
}
