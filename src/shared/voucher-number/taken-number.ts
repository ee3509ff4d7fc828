import { firstFilled, isFilled, listRows, textOf } from '@/core/answers';
import { apiClient } from '@/core/api-client';
import { ApiError } from '@/core/api-types';
import { formatDate } from '@/core/dates';
import { sumDecimals, toNumber } from '@/core/decimal';
import { apiErrorText, describeApiError } from '@/core/failure-text';
import { firstFilledList, type JsonRecord, recordOf } from '@/core/json';
import { sameId } from '@/core/record-id';
import { formatInr } from '@/core/rupees';
import { wantsAnother } from '../form/already-there';
import { invalidate } from '../remembered';

export interface RefusedVoucher {
  /** Lists the vouchers of its kind. */
  path: string;
  /** As it was sent: the one that the service had proposed. */
  number: string;
  /** Where the voucher's own number stands; `trans_number` when left out. */
  field?: string | undefined;
  sent: JsonRecord;
  /** Since a save was lost, party and amount may have been changed in the form. */
  isUncertain: boolean;
  /** Puts the next free number into the form, and answers it if the service can say. */
  renumber: () => Promise<string | undefined>;
}

/**
 * Two clerks are offered the same number, and the second one is refused: then the next free one stands in the
 * form. Or the number is that of the very voucher, saved by a request whose answer was lost. Under another one it
 * would come in twice, so the user decides. Answers whether to save under the new number at once; what is to be
 * read in place of that is raised.
 */
export async function maySaveAnother(failure: unknown, refused: RefusedVoucher): Promise<boolean> {
  const { path, number, renumber } = refused;
  if (!isTaken(failure, refused)) throw failure;
  const own = await findAlike(refused).catch(() => {
    throw failure;
  });
  if (own) {
    void invalidate(path);
    const stored = [`${number} is in the books by now`, factsOf(own)].filter(Boolean).join(': ');
    if (!(await wantsAnother(`${stored}.`))) return false;
  }
  const next = await renumber();
  if (!next || next === number) throw failure;
  if (own) return true;
  const refusal = apiErrorText(failure, `${number} is in use.`);
  const message = `${refusal}\nThe next free number, ${next}, stands in the form now. Save again to take it.`;
  throw new ApiError(message, { response: { status: false, message } });
}

function isTaken(failure: unknown, { number, field = 'trans_number' }: RefusedVoucher): boolean {
  const { fieldErrors, message } = describeApiError(failure, '');
  const isNamed = [field, 'trans_no'].some((name) => name in fieldErrors);
  return number !== '' && (isNamed || message.includes(number));
}

/** What is known of the stored voucher, if it is the same party's and has the same amount. */
async function findAlike(refused: RefusedVoucher) {
  const { path, number, field = 'trans_number', sent, isUncertain } = refused;
  // A list that cannot search sends its latest records, and it is among those.
  const query = { search: number, page: 1, per_page: 250, include_items: 1 };
  const rows = listRows(await apiClient.get(path, query, { strict: true }));
  const stored = rows.find((row) => textOf(row[field]) === number);
  if (isUncertain) return stored ?? {};
  return stored && isAlike(stored, sent) ? stored : undefined;
}

/** By party, account and amount, as far as both tell them; where goods move without an amount, by these. */
function isAlike(row: JsonRecord, sent: JsonRecord): boolean {
  const differs = (name: string) =>
    isFilled(row[name]) && isFilled(sent[name]) && !sameId(row[name], sent[name]);
  if (differs('party_id') || differs('vou_acc_id')) return false;
  const amount = amountOf(sent);
  if (amount) return !isFilled(row.net_amount) || toNumber(row.net_amount) === amount;
  const [stored, entered] = [goodsOf(row), goodsOf(sent)];
  return !stored || !entered || stored === entered;
}

/** Empty where a record does not tell them. */
function goodsOf({ itemList, itemData, items }: JsonRecord): string {
  const lines = firstFilledList(itemList, itemData, items).map(recordOf);
  const goods = lines.filter(({ item_id }) => isFilled(item_id));
  return goods.map(({ item_id, qty }) => `${textOf(item_id)} × ${toNumber(qty)}`).join();
}

/** A journal sends its lines alone. */
function amountOf({ net_amount, itemData }: JsonRecord): number {
  if (isFilled(net_amount) || !Array.isArray(itemData)) return toNumber(net_amount);
  const debits = itemData.filter(({ c_or_d }) => c_or_d === 'DR');
  return sumDecimals(debits.map(({ amount }) => amount));
}

function factsOf(voucher: JsonRecord): string {
  const facts = [
    firstFilled(voucher, ['party_name', 'opp_acc_name']),
    formatDate(voucher.trans_date, ''),
    isFilled(voucher.net_amount) ? formatInr(voucher.net_amount) : '',
  ];
  return facts.filter(Boolean).join(', ');
}
