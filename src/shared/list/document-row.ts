import { textOf } from '@/core/answers';
import { formatDate } from '@/core/dates';
import { formatInr } from '@/core/rupees';
import { approvalBadge, type ListedDocument } from './document-stage';
import type { ListRow } from './list-description';

interface RowWords {
  /** "SO" in "SO #17", for a document without a number, and in "SO. No.". */
  letters: string;
  /** What its party is called: "Customer". */
  party: string;
  /** No: the document moves goods alone. */
  hasAmounts?: boolean;
  /** Details that follow the number. */
  further?: NonNullable<ListRow['details']>;
}

/** The row of a document between enquiry and invoice. */
export function documentRow(
  document: ListedDocument,
  { letters, party, hasAmounts = true, further = [] }: RowWords,
): ListRow {
  const { id, trans_number, party_name, prepared_by } = document;
  // A number in a series without letters may come as one, and a search looks through texts.
  const [number, name, author] = [trans_number, party_name, prepared_by].map(textOf);
  const date = formatDate(document.trans_date);
  const amount = formatInr(document.net_amount);
  const amounts = [
    { label: 'Tax Amount', value: formatInr(document.tax_amount) },
    { label: 'Net Amount', value: amount },
  ];
  return {
    title: number || `${letters} #${id}`,
    subtitle: name || party,
    ...(hasAmounts && { amount }),
    date,
    ...approvalBadge(document),
    details: [
      { label: `${letters}. No.`, value: number || '-' },
      ...further,
      { label: 'Date', value: date },
      { label: party, value: name || '-' },
      ...(hasAmounts ? amounts : []),
      { label: 'Prepared By', value: author || 'ADMIN' },
    ],
  };
}
