/*
 * Checks amounts in words, the titles and places on a sales invoice, the escaping of typed text,
 * and the answer when there is no browser. The invoice tests build their HTML directly through
 * `printed` and need no browser; only the last one sends a request to the sandbox.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { Accounts } from '../accounts';
import { Desk } from '../desk';
import { type DocumentKind, type DocumentRow, kindOf } from '../documents/kinds';
import { sandboxForTests } from '../test-client';
import { taxedDocument } from './taxed-document';
import { amountInWords } from './words';

const sandbox = sandboxForTests();
// Takes back the `NORVANE_BROWSER` stub, which would otherwise outlast its test.
afterEach(() => vi.unstubAllEnvs());

// The digits are grouped the Indian way: 12_34_56_789.05 is 12 crore, 34 lakh, 56 thousand, 789
// and 5 paise. Groups of zero are not spoken, as in 100_019.
test.each([
  [0, 'Rupees Zero Only'],
  [0.5, 'Rupees Zero and Fifty Paise Only'],
  [100_019, 'Rupees One Lakh Nineteen Only'],
  [
    12_34_56_789.05,
    'Rupees Twelve Crore Thirty Four Lakh Fifty Six Thousand Seven Hundred Eighty Nine and Five Paise Only',
  ],
  [200_00_00_000, 'Rupees Two Hundred Crore Only'],
])('%d in words', (amount, words) => {
  expect(amountInWords(amount)).toBe(words);
});

/**
 * Firm and party changes are written into the desk's records, because printing reads them from
 * there; `more` is laid over a copy of the first invoice.
 */
function printed(more: object, firm: object = {}, party: object = {}): string {
  const accounts = new Accounts();
  const desk = new Desk(accounts.signIn(accounts.of('print')), 1);
  Object.assign(desk.firm, firm);
  const [invoice] = desk.rows<DocumentRow>('sales-invoices');
  Object.assign(desk.rows('parties').find(({ id }) => id === invoice?.party_id) ?? {}, party);
  const row = { ...invoice, ...more } as DocumentRow;
  return String(taxedDocument(desk, kindOf('Sale') as DocumentKind, row));
}

/**
 * Class 11 must have no entry in `destinations` and class 15 must have one, or the expected titles
 * below would not differ.
 */
const untaxed = { tax_amount: 0, tax_class_id: 11 };

test.each([
  ['taxed', {}, {}, 'Tax Invoice'],
  ['free of tax', untaxed, {}, 'Bill of Supply'],
  ['for another country', { ...untaxed, tax_class_id: 15 }, {}, 'Tax Invoice'],
  ['of a firm without GSTIN', untaxed, { gstin: '' }, 'Invoice'],
])('an invoice %s is called by what it is', (_, row, firm, title) => {
  expect(printed(row, firm)).toContain(`<h1>${title}</h1>`);
});

test('goods for a buyer abroad are supplied there, whatever state his form has asked for', () => {
  const page = printed({ party_name: 'Gulf Lights' }, {}, { country_id: 231, state_id: 4030 });
  // Cut from the buyer's name on, since the letterhead before it may tell the firm's own state.
  const buyer = page.slice(page.indexOf('Gulf Lights'));
  expect(buyer).toContain('United Arab Emirates');
  expect(buyer).toContain('Outside India');
  expect(buyer).not.toContain('Gujarat');
});

test('what somebody has typed is printed as text', () => {
  const page = printed({ party_name: '<img src="http://elsewhere.example">', remark: 'A & B' });
  expect(page).toContain('&lt;img src=&quot;http://elsewhere.example&quot;&gt;');
  expect(page).toContain('A &amp; B');
});

test('without a browser to print with, the answer says so', async () => {
  // Leaves `printPdf` without an executable, so it refuses with 503 before launching anything.
  vi.stubEnv('NORVANE_BROWSER', '/nowhere');
  const ask = await sandbox.signIn('print');
  const answer = await ask('GET', 'print/voucher/Sale/1');
  expect(answer).toMatchObject({ http: 503, status: false });
  expect(answer.message).toContain('None was found');
});
