/*
 * Plays the import of a bank statement. It makes up the lines of a month from booked payments and
 * invented ones, then previews them with a status and a suggested ledger each. Suggestions come
 * from remembered rules first and from party names second, and matchNarrations offers a looser
 * search by single words. A line that the user accepts becomes a payment through paymentOfLine,
 * and the next preview can recognise it as a duplicate by account, type, date and amount.
 */
import { partyCategory } from '@/core/party';
import { nextId, type Row } from '../books';
import { requireUnlocked } from '../books-lock';
import { addDays } from '../calendar';
import { type Desk, text } from '../desk';
import { refuse } from '../envelope';
import { bankLedgers } from '../parties';
import { currentAccount, ledgerIds } from '../sample/ledgers';
import type { PartyRow } from '../sample/parties';
import type { PaymentRow } from '../sample/payments';

/** Who stands behind a narration, as somebody has told the service. */
interface NarrationRule extends Row {
  /**
   * Looked for anywhere in a narration, whatever the case of its letters.
   */
  keyword: string;
  acc_id: number;
}

interface StatementLine {
  date: string;
  narration: string;
  ref_no: string;
  /**
   * A voucher code, compared directly with vou_name_s when a booked voucher is sought.
   */
  type: string;
  amount: number;
}

const rules = 'narration-rules';
/**
 * The preview fills in the NEFT mode with the same text, trailing space included, so the two have
 * to change together.
 */
const paymentModes = ['CASH', 'CHEQUE', 'NEFT/RTGS/IMPS ', 'CARD', 'UPI'];

const lineCount = 30;
const emptyRows = 2;
const headerRow = 1;

export function bankAccounts(desk: Desk) {
  return bankLedgers(desk)
    .filter(({ group_code }) => group_code !== 'CS')
    .map(({ id, party_name, group_code }) => ({ id, party_name, group_code }));
}

/** Columns that no bank is known for: the user has to say what they hold. */
export const unknownColumns = {
  needMapping: true,
  headerRow,
  headers: ['Txn Dt', 'Remarks by Bank', 'Instrument', 'Dr Amt', 'Cr Amt', 'Balance'],
  map: { date: 0, narration: '', ref: 2, debit: 3, credit: 4 },
};

/** What a statement of the last month holds: some of what has been booked, and more that has not. */
function statementLines(desk: Desk): StatementLine[] {
  const daysAgo = (days: number) => addDays(desk.day, -days);
  // Payments marked of_statement came from these very lines. Taking them in again would list them
  // twice and leave fewer places for invented lines.
  const booked = desk
    .read<PaymentRow>('payments')
    .filter((payment) => payment.vou_acc_id === currentAccount && !payment.of_statement)
    .filter(({ trans_date }) => trans_date >= daysAgo(30))
    .slice(-5)
    .map(({ vou_name_s, trans_date, party_name, doc_no, net_amount }) => ({
      date: trans_date,
      narration: `NEFT/${text(party_name).toUpperCase()}`,
      ref_no: text(doc_no),
      type: vou_name_s,
      amount: net_amount,
    }));
  const traders = desk
    .read<PartyRow>('parties')
    .filter(({ party_category }) => party_category !== partyCategory.ledger);
  // At most five lines are booked, so at least 25 are invented and index 24, the one with the
  // unreadable date, is always among them.
  const others = Array.from({ length: lineCount - booked.length }, (_, at) => {
    // Customers and suppliers by turns.
    const trader = traders[(at * 11) % traders.length];
    const name = text(trader?.party_name).toUpperCase();
    // Amounts rise by 375.5 from line to line (1250, 1625.5, 2001), so no two invented lines share
    // one and a booked line is not mistaken for its neighbour.
    return {
      date: at === 24 ? unreadable : daysAgo(29 - at),
      narration: narrationOf(name, at),
      ref_no: String(436_500_120_000 + at),
      type: trader?.party_category === partyCategory.supplier ? 'BCPmt' : 'BCRct',
      amount: 1250 + at * 375.5,
    };
  });
  // Compared as text, the unreadable date starts with "32" and sorts behind dates that start with
  // "20".
  return [...booked, ...others].sort((a, b) => a.date.localeCompare(b.date));
}

/** Ten narrations tell the service nothing. Corvel can read all but one of them. */
function narrationOf(name: string, at: number): string {
  if (at === 9) return 'CHEQUE DEPOSIT 004512';
  return at < 9 ? `UPI/${firstWord(name)}/PAYMENT` : `NEFT/${name}`;
}

const firstWord = (name: string) => name.split(' ')[0] ?? '';
const unreadable = '32-13-2026';
/**
 * Asks for four digits and a hyphen at the start, which "32-13-2026" fails at its third character.
 */
const isDated = ({ date }: Record<'date', unknown>) => /^\d{4}-/.test(text(date));

/** The lines of the statement as the service would book them to an account. */
export function statementPreview(desk: Desk, bankId: number) {
  const bank = bankAccounts(desk).find(({ id }) => id === bankId);
  if (!bank) throw refuse('Please select a bank account.');
  const parties = desk.read<PartyRow>('parties');
  const rows = statementLines(desk).map((line, at) => {
    const voucher = voucherOf(line, bankId, desk);
    // The order decides: an unreadable date is an error before duplicates are considered, and only
    // what passes both is ready.
    const [status, message] = !isDated(line)
      ? ['error', 'The date could not be read.']
      : voucher
        ? ['duplicate', `Booked as ${voucher.trans_number}.`]
        : ['ready', ''];
    // Rows are numbered as in the file, after the header and the skipped rows: the first line is 1
    // + 2 + 0 + 1 = row 4.
    return {
      row: headerRow + emptyRows + at + 1,
      ...line,
      ...standsBehind(line.narration, desk),
      mode: line.narration.startsWith('UPI') ? 'UPI' : 'NEFT/RTGS/IMPS ',
      status,
      message,
    };
  });
  const count = (status: string) => rows.filter((row) => row.status === status).length;
  return {
    bank_name: bank.party_name,
    suspense_id: ledgerIds.suspense,
    modes: paymentModes,
    ledgers: parties.map(({ id, party_name }) => ({ id, name: party_name })),
    summary: {
      lines: rows.length,
      skipped: emptyRows,
      ready: count('ready'),
      duplicate: count('duplicate'),
      error: count('error'),
    },
    rows,
  };
}

/**
 * All four values must be exactly equal. Lines drawn from the current account therefore count as
 * duplicates there, but not merely for that when another bank is previewed.
 */
function voucherOf({ type, date, amount }: StatementLine, bankId: number, desk: Desk) {
  return desk
    .read<PaymentRow>('payments')
    .find(
      ({ vou_acc_id, vou_name_s, trans_date, net_amount }) =>
        vou_acc_id === bankId &&
        vou_name_s === type &&
        trans_date === date &&
        net_amount === amount,
    );
}

/**
 * The first match in the order of the table wins, even if a later keyword is longer.
 */
function ruleFor(narration: string, desk: Desk): NarrationRule | undefined {
  return desk
    .read<NarrationRule>(rules)
    .find(({ keyword }) => narration.toUpperCase().includes(keyword.toUpperCase()));
}

/** The service itself knows what it was told, and names that are written out. */
function standsBehind(narration: string, desk: Desk) {
  const rule = ruleFor(narration, desk);
  if (rule) return { acc_id: rule.acc_id, source: 'rule', keyword: rule.keyword };
  // The slash makes the whole last part count: a party called STAR is not found in "NEFT/NORTH
  // STAR".
  const party = desk
    .read<PartyRow>('parties')
    .find(({ party_name }) => narration.endsWith(`/${party_name.toUpperCase()}`));
  if (party) {
    return { acc_id: party.id, source: 'party', keyword: party.party_name.toUpperCase() };
  }
  // Suspense keeps acc_id filled when nobody is recognised.
  return { acc_id: ledgerIds.suspense, source: 'suspense', keyword: '' };
}

export function rememberNarration(desk: Desk, keyword: string, accountId: unknown): void {
  const known = desk.rows<NarrationRule>(rules);
  // A keyword that differs only in case changes the existing rule, which keeps its place and
  // spelling, so no second one competes with it.
  const same = known.find((rule) => rule.keyword.toLowerCase() === keyword.toLowerCase());
  const acc_id = Number(accountId);
  if (same) same.acc_id = acc_id;
  else known.push({ id: nextId(known), keyword, acc_id });
}

/** Corvel also recognises who is named by one word alone. */
export function matchNarrations(desk: Desk, asked: readonly Record<string, unknown>[]) {
  const parties = desk.read<PartyRow>('parties');
  return asked.map(({ idx, narration }) => {
    const words = text(narration).toUpperCase().split(/\W+/);
    const rule = ruleFor(text(narration), desk);
    // A rule settles the matter: if its account is missing, no name is tried instead. Parties of
    // the ledger category are suggested only through a rule.
    const party = rule
      ? parties.find(({ id }) => id === rule.acc_id)
      : parties.find(
          ({ party_name, party_category }) =>
            party_category !== partyCategory.ledger &&
            words.includes(firstWord(party_name.toUpperCase())),
        );
    if (!party) return { rowIndex: idx, suggestedAccId: null, confidence: null };
    const keyword = rule?.keyword ?? firstWord(party.party_name.toUpperCase());
    // A name scores 86 to 95 by the last digit of the party's id (id 7 gives 93), so it stays
    // below the 98 of a rule.
    return {
      rowIndex: idx,
      suggestedAccId: party.id,
      suggestedAccName: party.party_name,
      suggestedMode: words.includes('UPI') ? 'UPI' : '',
      keyword,
      confidence: rule ? 98 : 86 + (party.id % 10),
      rationale: `The narration names "${keyword}".`,
    };
  });
}

/** The line of a statement as the receipt or payment that it stands for. */
export function paymentOfLine(line: Record<string, unknown>, bankId: number, desk: Desk) {
  const refusal = (reason: string) => refuse(`Row ${line.row}: ${reason}`);
  // The id may arrive as text, hence the conversion before comparing.
  const ledger = desk.read<PartyRow>('parties').find(({ id }) => id === Number(line.acc_id));
  if (!ledger) throw refusal('please choose a ledger.');
  if (!isDated({ date: line.date })) throw refusal('the date could not be read.');
  // Comes after the date check, so that the lock is asked only about a date that has passed it.
  requireUnlocked(desk, line.date);
  // Nothing is stored here; the caller gets the fields of a payment. The of_statement mark is what
  // statementLines later leaves out.
  return {
    vou_name_s: line.type,
    trans_date: line.date,
    party_id: ledger.id,
    party_name: ledger.party_name,
    vou_acc_id: bankId,
    net_amount: Number(line.amount),
    payment_mode: line.mode,
    doc_no: text(line.ref_no) || null,
    remark: text(line.narration),
    of_statement: true,
  };
}
