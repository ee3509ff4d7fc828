/*
 * Edits how the result of a period is divided among capital accounts, one row for each share. The
 * shares belong to the form's values; typing, adding and deleting each turn the current list into
 * a new one and hand it back through change. The sums between ratio and amount are left to
 * changeShare and nextShare, which therefore get the result and the number of decimal places.
 */
import { IonIcon } from '@ionic/react';
import { addOutline, trashOutline } from 'ionicons/icons';
import { useMemo } from 'react';
import { FormFields, FormSection } from '@/shared/form/FormFields';
import type { Field } from '@/shared/form/fields';
import { IconButton } from '@/shared/IconButton';
import { onDelete } from '@/shared/lines/on-delete';
import { pickerField } from '@/shared/picker/picker-field';
import styles from './Havala.module.css';
import {
  type CapitalShare,
  changeShare,
  nextShare,
  type PeriodResult,
  type PnlValues,
} from './pnl-havala';

interface CapitalSharesProps {
  result: PeriodResult;
  shares: readonly CapitalShare[];
  places: number;
  change: (by: (values: PnlValues) => Partial<PnlValues>) => void;
}

/** Divides the result among the capital accounts. */
export function CapitalShares({ result, shares, places, change }: CapitalSharesProps) {
  // The account options come from the result, so the fields are built again only when another
  // result arrives, not at each keystroke in a share.
  const fields = useMemo(() => shareFields(result), [result]);
  // Works on the whole list and not on one share, because deleting and adding change its length
  // and changeShare takes the full list too. The list passed in is the one in the form's values,
  // not the one last rendered.
  const set = (by: (shares: readonly CapitalShare[]) => readonly CapitalShare[]) =>
    change(({ shares }) => ({ shares: by(shares) }));
  // A row is known by its position alone. After deleting the second of three partners, the former
  // third is shown as Partner #2. The delete button appears only while there is more than one
  // share, so it cannot empty the list.
  return (
    <FormSection title="Capital / Partner Allocation">
      {shares.length === 0 && (
        <p className={styles.note} data-tone="danger">
          No Capital / Reserves accounts found. Please create a Capital Account first.
        </p>
      )}
      <ul className={styles.rows} aria-label="Partners">
        {shares.map((share, at) => (
          <li
            // biome-ignore lint/suspicious/noArrayIndexKey: two shares may be alike.
            key={at}
            className={styles.row}
            data-tone={result.type === 'LOSS' ? 'danger' : 'success'}
          >
            <div className={styles.head}>
              <strong>{`Partner #${at + 1}`}</strong>
              {shares.length > 1 && (
                <IconButton
                  icon={trashOutline}
                  label={`Delete Partner #${at + 1}`}
                  onClick={onDelete(() => set((all) => all.toSpliced(at, 1)))}
                />
              )}
            </div>
            <FormFields
              fields={fields}
              values={share}
              onChange={(key, text) =>
                set((all) => changeShare(all, at, key, text, result, places))
              }
            />
          </li>
        ))}
      </ul>
      <button
        type="button"
        className="nv-button"
        onClick={() => set((all) => [...all, nextShare(result, all, places)])}
      >
        <IonIcon icon={addOutline} aria-hidden="true" />
        Add Partner Row
      </button>
    </FormSection>
  );
}

/**
 * Takes just the accounts from the result; the account is the one field marked as required here.
 */
function shareFields({ capitalAccounts }: PeriodResult): readonly Field<CapitalShare>[] {
  // What is typed below zero is refused, and not turned around.
  const figure = { kind: 'number', signed: true, width: 'half' } as const;
  return [
    pickerField<CapitalShare>({
      key: 'acc_id',
      label: 'Capital Account',
      placeholder: 'Select Capital Account...',
      options: capitalAccounts,
      required: true,
      width: 'full',
    }),
    { ...figure, key: 'ratio', label: 'Share Ratio (%)', placeholder: '%' },
    { ...figure, key: 'amount', label: 'Allocated Amount', placeholder: '0.00' },
    { kind: 'text', key: 'remark', label: 'Narration', placeholder: 'Narration', width: 'full' },
  ];
}
