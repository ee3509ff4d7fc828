import { textOf } from '@/core/answers';
import { apiClient } from '@/core/api-client';
import { newestWork } from '../newest-work';
import { askNextNumber } from '../voucher-number/next-number';
import { maySaveAnother } from '../voucher-number/taken-number';
import { fullNumber, type NextNumber, seriesOf } from '../voucher-number/voucher-number';
import { numberOf, takeNextNumber } from './document-number';
import type { DocumentValues, StoredDocument } from './document-values';
import type { DocumentContext } from './lookups';
import { codeToSend } from './totals';

/** A document as it stands in its form. */
interface DocumentNow {
  values: DocumentValues | undefined;
  context: DocumentContext;
  record: StoredDocument | undefined;
}

/**
 * What one opening of a form asks the service about the document's number. Other vouchers have
 * `useVoucherNumber`; a document takes the prefix of the answer, too, and not every one asks for a next number.
 */
export function documentNumberWork(now: () => DocumentNow, keep: (values: DocumentValues) => void) {
  const work = newestWork();
  const { unansweredWrites } = apiClient;
  let isTyped = false;

  const nextNumber = async (trans_prefix: string) => {
    const { context, record } = now();
    // Back to its own prefix, a stored document has its own number, and not the next free one.
    if (record && textOf(record.trans_prefix) === trans_prefix) return record as NextNumber;
    const series_id = seriesOf(trans_prefix, context.lookups.series)?.id;
    return askNextNumber({ vou_name_s: codeToSend(context, 'save'), trans_prefix, series_id });
  };

  return {
    settled: work.settled,
    /** After the prefix or the number was changed by hand, the answer to an earlier question is void. */
    follow(before: DocumentValues, { trans_prefix, trans_no }: DocumentValues) {
      if (trans_prefix === before.trans_prefix && trans_no === before.trans_no) return;
      work.drop();
      isTyped = trans_prefix === before.trans_prefix;
      const { context } = now();
      if (isTyped || !context.form.number.asksNext) return;
      work.run(nextNumber(trans_prefix), (next) => {
        const { values } = now();
        if (next && values) keep(takeNextNumber(values, next, context));
      });
    },
    /** Whether a new document that was refused goes out again, under the number that the form has by then. */
    async mayTakeNext(failure: unknown, values: DocumentValues): Promise<boolean> {
      if (values.id || isTyped) throw failure;
      const { form } = now().context;
      return maySaveAnother(failure, {
        path: form.path,
        number: fullNumber(numberOf(values, form)),
        field: form.number.field,
        sent: { party_id: values.party_id, net_amount: values.totals.net },
        unansweredWrites,
        async renumber() {
          const next = await nextNumber(values.trans_prefix);
          if (!next) return undefined;
          const renumbered = takeNextNumber(values, next, now().context);
          keep(renumbered);
          return fullNumber(numberOf(renumbered, form));
        },
      });
    },
  };
}
