/*
 * Gives the posting dialogs a common frame: what is posted in one column, the voucher and its
 * totals in the other, and a failed load above both with a way to try again. The dialogs own the
 * values and the loading; this sheet only decides from them whether posting is possible and when
 * the loading sign is shown.
 */
import { IonSpinner } from '@ionic/react';
import type { ReactNode } from 'react';
import { FailedRead } from '@/shared/FailedRead';
import { FormColumns } from '@/shared/form/FormColumns';
import { FormSection } from '@/shared/form/FormFields';
import { FormSheet, type FormSheetProps } from '@/shared/form/FormSheet';
import { SaveButton } from '@/shared/form/SaveButton';
import summary from '@/shared/form/SummaryCard.module.css';
import type { FigureTone } from '@/shared/report/report-rows';
import { Toned } from '@/shared/report/Toned';
import styles from './Havala.module.css';
import type { Proposal } from './use-proposal';

/**
 * Title and children are left out of the inherited props: the title is made from the name, and
 * children is declared anew with its own meaning.
 */
interface HavalaSheetProps extends Omit<FormSheetProps, 'title' | 'children'> {
  name: string;
  proposal: Proposal;
  /** What is posted; nothing before it has been proposed. */
  entries: ReactNode;
  /** Its voucher and its totals. */
  children: ReactNode;
}

/** The sheet of every posting that the service proposes. */
export function HavalaSheet({
  name,
  proposal: { isLoading, failure, load },
  entries,
  canSave = true,
  children,
  ...form
}: HavalaSheetProps) {
  // Needs entries, the dialog's own consent and no load under way. Entries already on screen stay
  // visible during a reload, but cannot be posted until it ends. Both the sheet's save action and
  // the button at the foot use this value.
  const canPost = Boolean(entries) && canSave && !isLoading;
  return (
    <FormSheet {...form} title={`Auto ${name}`} saveLabel="Post" canSave={canPost}>
      {failure && (
        <div className={styles.failure}>
          <FailedRead again={load}>{failure}</FailedRead>
        </div>
      )}
      <FormColumns leads>
        <div>
          {entries}
          {isLoading && !entries && (
            <p className={styles.none}>
              <IonSpinner name="circular" aria-label="Loading" />
            </p>
          )}
        </div>
        <div>
          {children}
          {entries && (
            <SaveButton canSave={canPost} busyText="Posting...">
              {`Post ${name}`}
            </SaveButton>
          )}
        </div>
      </FormColumns>
    </FormSheet>
  );
}

interface Total {
  /**
   * Also the React key of its line, so names must differ within one summary.
   */
  name: string;
  value: string;
  tone?: FigureTone;
}

/** The last one stands for all of them. */
export function SummaryTotals({ totals }: { totals: readonly Total[] }) {
  // The last line gets the style of a total by position alone, so the order of the array matters
  // to callers.
  return (
    <FormSection title="Summary Totals">
      <dl className={summary.card}>
        {totals.map(({ name, value, tone }, at) => (
          <div key={name} className={at === totals.length - 1 ? summary.total : undefined}>
            <dt>{name}</dt>
            <dd>{tone ? <Toned tone={tone}>{value}</Toned> : value}</dd>
          </div>
        ))}
      </dl>
    </FormSection>
  );
}
