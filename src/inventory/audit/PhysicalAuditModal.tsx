/*
 * Runs the audit sheet with its two tabs, a physical count and a direct adjustment, over one set
 * of form values. A count takes two steps: previewVariance sends the lines for comparison only,
 * and the summary that comes back carries the button that books the difference through the form's
 * own save. A direct adjustment is saved at once. The tab and the last preview decide which path,
 * checks and body the form uses. A preview is shown only as long as the lines and the date it was
 * made from are unchanged.
 */
import { useCallback, useEffect, useMemo, useState } from 'react';
import { apiClient } from '@/core/api-client';
import { useApp } from '@/core/app-context';
import { toNumber } from '@/core/decimal';
import { describeApiError } from '@/core/failure-text';
import type { Location } from '@/core/lookups/locations';
import type { Item } from '@/core/product';
import { isUnanswered } from '@/core/request-failures';
import { productList } from '@/shared/document-form/use-document-reads';
import { confirm, inform } from '@/shared/feedback';
import { FormColumns } from '@/shared/form/FormColumns';
import { FormFields } from '@/shared/form/FormFields';
import { FormSheet } from '@/shared/form/FormSheet';
import { isToldElsewhere } from '@/shared/form/failed-save';
import type { Field } from '@/shared/form/fields';
import { keptEntries } from '@/shared/form/kept-entries';
import { belongsInOpenYear } from '@/shared/form/open-year';
import { afresh } from '@/shared/form/opening';
import { type RecordForm, useRecordForm } from '@/shared/form/record-form';
import type { ListDialogProps } from '@/shared/list/list-description';
import { useCatalogue } from '@/shared/reads';
import { placesOr } from '../places';
import { useLocations } from '../store-reads';
import { AdjustedGoods, AdjustmentEditor } from './AdjustedGoods';
import { CountEditor, CountedGoods } from './CountedGoods';
import styles from './PhysicalAuditModal.module.css';
import {
  type AuditValues,
  adjustmentBody,
  newAudit,
  noPlaces,
  type PhysicalVerificationResult,
  readVerification,
  verificationBody,
} from './stock-audit';
import { VarianceSummary } from './VarianceSummary';

/** Compares what was counted with the books, and books what is missing or too much. */
export const PhysicalAuditModal = afresh(AuditSheet);

/**
 * Chooses the editor, the list, the posting and the meaning of the sheet's save button.
 */
type Tab = 'count' | 'adjust';

/** What the service says of a count: of these lines, compared with the stock of that day. */
interface Preview extends Pick<AuditValues, 'counted' | 'trans_date'> {
  /**
   * Kept together with the lines and the date that were sent, so that the sheet can tell whether
   * the answer still fits what is entered.
   */
  verification: PhysicalVerificationResult;
}

/**
 * Stands outside the component, so the places last chosen for a line outlive a closed sheet and
 * fill the next one.
 */
const keptPlaces = keptEntries(noPlaces);
const alert = 'Validation';
const unread = 'Failed to load store locations:';
/**
 * The verify path serves twice: with auto_adjust false it is asked for a preview, with true it is
 * also to book what it finds.
 */
const paths = { adjust: 'stock-journal/adjust', verify: 'stock-journal/verify-physical' };

/**
 * The parts of the record form that depend on what is being posted; the sheet adds the rest, which
 * both tabs share.
 */
type Posting = Pick<
  RecordForm<AuditValues, object>,
  'path' | 'foundIn' | 'checks' | 'body' | 'texts'
>;

const directAdjustment: Posting = {
  path: paths.adjust,
  foundIn: 'Stock Journal',
  checks: [
    {
      message: 'Please add at least one adjustment line.',
      fails: ({ adjusted }) => adjusted.length === 0,
    },
  ],
  // Passes on the values alone, because adjustmentBody takes a second argument for the proposed
  // lines of a preview and would send those in place of the entered ones.
  body: (values) => adjustmentBody(values),
  texts: {
    alert,
    unread,
    created: 'Stock adjustment saved successfully!',
    failed: 'Failed to post stock adjustment.',
  },
};

/** Books what the preview has proposed. Where it proposed nothing, the service is to find it again. */
function auditPosting(proposed: readonly unknown[] = []): Posting {
  // With two proposed lines, exactly those two go to the adjust path. With none, or before a
  // preview, the counted lines go to the verify path with auto_adjust set.
  const isProposed = proposed.length > 0;
  return {
    path: isProposed ? paths.adjust : paths.verify,
    checks: [],
    body: (values) =>
      isProposed ? adjustmentBody(values, proposed) : verificationBody(values, true),
    texts: {
      alert,
      unread,
      created: 'Physical stock adjustment posted!',
      failed: 'Failed to post adjustment.',
    },
  };
}

/** The goods of a line that was typed, while nobody has pressed "Add". */
function lineNotAdded({ count, adjustment }: AuditValues, tab: Tab): string {
  // A count of "0" is a finding, so only an empty quantity means that nothing was typed. An
  // adjustment of 0 changes nothing and is passed over.
  if (tab === 'count') return count.qty === '' ? '' : count.item_name;
  return toNumber(adjustment.qty) > 0 ? adjustment.item_name : '';
}

function mayStayOut(goods: string): boolean | Promise<boolean> {
  // With no line left over, the save goes on without a question.
  if (!goods) return true;
  const message = `"${goods}" was entered, but not added to the lines. Save without it?`;
  return confirm({ title: 'Line Not Added', message, action: 'Save', danger: true });
}

function AuditSheet({ isOpen, onClose, list }: ListDialogProps<object>) {
  const { session } = useApp();
  const products = useCatalogue<Item>(productList.path, productList.params);
  const places = useLocations();
  const locations = places.rows;
  const [tab, setTab] = useState<Tab>('count');
  const [preview, setPreview] = useState<Preview>();
  // Depends on the locations because newAudit draws on them for the starting values, together with
  // the places kept for this session.
  const start = useCallback(
    () => newAudit(locations, keptPlaces.of(session)),
    [locations, session],
  );
  // The tab picks the posting anew in each render, so a preview that has just arrived already
  // determines what the next save sends.
  const form = useRecordForm<AuditValues, object>(
    {
      ...(tab === 'count' ? auditPosting(preview?.verification.proposed) : directAdjustment),
      reads: [places],
      start,
      // The question about the forgotten line comes first, and a "no" ends the save before the
      // date is looked at. An empty date passes; any other must lie in the open year.
      confirm: async (values) =>
        (await mayStayOut(lineNotAdded(values, tab))) &&
        // Whether there must be a date is for the service to say.
        (values.trans_date === '' || belongsInOpenYear(values.trans_date, session)),
      notice: 2000,
      closing: 0,
      onFailure(failure) {
        // A failure that came with an answer leaves the preview standing, so the user can try
        // again from it.
        if (!isUnanswered(failure)) return;
        // It may have been booked all the same: then another preview finds nothing more to post.
        setPreview(undefined);
        // If the booking did go through, the list behind the sheet is already out of date.
        list.reload();
      },
    },
    { isOpen, onClose, onSaved: list.reload },
  );
  const { values, change } = form;
  const { counted, trans_date, count, adjustment } = values;

  // Kept on each change instead of on saving, so the places are remembered even when the sheet is
  // closed without a save.
  useEffect(() => {
    keptPlaces.keep(session, { count: count.location_id, adjustment: adjustment.location_id });
  }, [session, count.location_id, adjustment.location_id]);

  const previewVariance = async () => {
    // The form's own checks do not run for a preview, so the empty list is caught here, before a
    // request is made.
    if (counted.length === 0) {
      void inform('Please add at least one counted product.', { title: alert });
      return undefined;
    }
    try {
      const answer = await apiClient.post(paths.verify, verificationBody(values, false));
      // Stores the lines and the date of the render that sent the request. If a line is added
      // while the answer is under way, counted is another array by then, and the late answer is
      // not shown.
      setPreview({ counted, trans_date, verification: readVerification(answer) });
    } catch (failure) {
      // Some failures are reported by other code; a second message here would repeat them.
      if (isToldElsewhere(failure)) return undefined;
      const { message } = describeApiError(failure, 'Failed to verify physical stock.');
      void inform(message, { title: alert });
    }
    return undefined;
  };

  const fields = useMemo(() => auditFields(tab, locations), [tab, locations]);
  const part = { values, change, locations };
  const isCount = tab === 'count';
  // Switching tabs mounts another editor, but the drafts of both remain in the form values.
  const Editor = isCount ? CountEditor : AdjustmentEditor;
  // In the count tab the sheet's save button only previews, and the form's real save is handed to
  // the summary instead. The comparison of counted is by identity, which works because the lines
  // are replaced, not altered in place. The remark is not compared, so editing it leaves the
  // preview visible.
  return (
    <FormSheet
      {...form.sheet}
      onSave={isCount ? previewVariance : form.sheet.onSave}
      title="Physical Stock & Audit"
      saveLabel={isCount ? 'Preview Variance' : 'Save Adjustment'}
      tabs={<FormFields fields={tabs} values={{ tab }} onChange={(_, next) => setTab(next)} />}
    >
      <FormColumns>
        <div>
          <div className={styles.head}>
            <FormFields fields={fields} {...form.fields} />
          </div>
          <Editor {...part} products={products} />
        </div>
        <div>
          {isCount ? (
            <>
              <CountedGoods {...part} onPreview={previewVariance} />
              {preview?.counted === counted && preview.trans_date === trans_date && (
                <VarianceSummary verification={preview.verification} onPost={form.sheet.onSave} />
              )}
            </>
          ) : (
            <AdjustedGoods {...part} />
          )}
        </div>
      </FormColumns>
    </FormSheet>
  );
}

const tabs: readonly Field<{ tab: Tab }>[] = [
  {
    kind: 'segment',
    key: 'tab',
    label: 'Mode',
    options: [
      { value: 'count', label: 'Physical Verification' },
      { value: 'adjust', label: 'Direct Adjustment' },
    ],
    width: 'full',
  },
];

/**
 * The date and the default location are the same values in both tabs; only labels, widths and the
 * stock switch vary.
 */
function auditFields(tab: Tab, locations: readonly Location[]): readonly Field<AuditValues>[] {
  return [
    {
      kind: 'date',
      key: 'trans_date',
      label: tab === 'count' ? 'Verification Date' : 'Adjustment Date',
      required: true,
      width: 'half',
    },
    {
      kind: 'choice',
      key: 'location_id',
      label: 'Default Location',
      options: ({ location_id }) => placesOr('All / None', locations, location_id),
      width: 'half',
    },
    {
      kind: 'text',
      key: 'remark',
      label: 'Remark',
      placeholder: 'Audit remark...',
      width: tab === 'count' ? 'full' : 'half',
    },
    {
      kind: 'switch',
      key: 'skip_stock_check',
      label: 'Skip Stock Check',
      // Hidden while counting, since the checks of a count do not look at the stock.
      shownWhen: () => tab === 'adjust',
      width: 'half',
    },
  ];
}
