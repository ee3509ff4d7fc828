/*
 * Drives the sandbox's document routes as a client would, and checks amounts, links between
 * documents, numbering, due dates and stock. Most tests sign in a user of their own, save
 * documents built by `bodyOf`, and read the effect back through another route. The steps within
 * such a test build on each other, so their order matters. The last test goes round the API and
 * checks the generated sample books directly, for fixed days instead of today.
 */
import { expect, test } from 'vitest';
import { sumDecimals } from '@/core/decimal';
import { addDays, financialYearOf, today } from '../calendar';
import { hasBeenPaid, sampleDocuments } from '../sample/documents';
import { sampleFirms } from '../sample/firms';
import { sandboxForTests } from '../test-client';

const sandbox = sandboxForTests();
/**
 * Counts across the whole run, since the tests share one sandbox: a repeated name would sign in to
 * books that an earlier test has changed.
 */
let users = 0;

const newUser = () => {
  users += 1;
  return sandbox.signIn(`documents-${users}`);
};

const ambika = 1;
/**
 * The lot tests need an item that has lots in the sample books.
 */
const oil = 45;

/**
 * A document with one line of 1 × 100 and no tax rate, so it comes to 100 unless told otherwise.
 * `line` changes fields of that line; `more` is spread last, so an `itemData` in it replaces the
 * line altogether.
 */
const bodyOf = (number: string, line: object, more: object = {}) => ({
  trans_prefix: 'T/',
  trans_no: 1,
  trans_number: number,
  trans_date: today(),
  party_id: ambika,
  tax_class_id: 9,
  itemData: [{ item_id: 1, qty: 1, price: 100, ...line }],
  ...more,
});

test.each([
  [
    'half of the rate each within the state',
    9,
    { qty: 2, price: 100, disc_per: 10, gst_per: 18 },
    1,
    180,
    32.4,
    -0.4,
    212,
  ],
  [
    'the whole rate between states',
    10,
    { qty: 2, price: 50.25, gst_per: 18 },
    0,
    100.5,
    18.09,
    0,
    118.59,
  ],
  [
    'halves of a quarter per cent',
    9,
    { qty: 1, price: 1000, gst_per: 0.25 },
    0,
    1000,
    2.5,
    0,
    1002.5,
  ],
  [
    'IGST that was typed into a line within the state',
    9,
    { qty: 1, price: 101.27, gst_per: 5, tax_1_per: 5 },
    0,
    101.27,
    5.06,
    0,
    106.33,
  ],
  [
    'a rate once that is named whole and in halves',
    9,
    { qty: 1, price: 101.27, tax_1_per: 18, tax_2_per: 9, tax_3_per: 9 },
    0,
    101.27,
    18.22,
    0,
    119.49,
  ],
  ['CESS on top', 10, { qty: 1, price: 1000, gst_per: 28, tax_4_per: 12 }, 1, 1000, 400, 0, 1400],
  [
    'nothing in a class without tax',
    11,
    { qty: 1, price: 99.5, gst_per: 18, tax_4_per: 12 },
    2,
    99.5,
    0,
    0.5,
    100,
  ],
  [
    'a discount never above the gross, rounded down',
    9,
    { qty: 3, price: 33.33, disc_amount: 500, gst_per: 5 },
    3,
    0,
    0,
    0,
    0,
  ],
])(
  'calculates %s',
  async (_, tax_class_id, line, apply_round, sub_total, tax_amount, round_off_amount, net_amount) => {
    const ask = await newUser();
    const { data } = await ask('POST', 'transactions/calculate', {
      tax_class_id,
      apply_round,
      itemData: [line],
    });
    expect(data.summary).toMatchObject({ sub_total, tax_amount, round_off_amount, net_amount });
  },
);

// With three decimals 10.005 stays as it is, and two halves of 2.5% come to 0.250 each, hence
// 10.505. Two decimals could not hold that price, so a route that ignored the firm's setting would
// fail here.
test('totals have the decimals of the firm, and so has the document that is saved with them', async () => {
  const ask = await newUser();
  await ask('PUT', 'firm/settings', { GENERAL: { amount_decimal: 3 } });
  const invoice = bodyOf('T/3', { price: 10.005, gst_per: 5 }, { apply_round: 0 });
  const { data } = await ask('POST', 'transactions/calculate', invoice);
  expect(data.summary).toMatchObject({ sub_total: 10.005, tax_amount: 0.5, net_amount: 10.505 });
  const saved = await ask('POST', 'sales-quotations', invoice);
  expect(saved.data).toMatchObject({ net_amount: 10.505 });
});

test('what a document charges besides its lines stays with it and counts', async () => {
  const ask = await newUser();
  // The first expense is the round-off, which the server works out itself. The 0.2 sent here must
  // not count: 100.20 + 500 is 600.20, which rounds to 600 and leaves -0.2 in its place.
  const expenseData = { exp_1_amount: 0.2, exp_2_amount: 500 };
  const body = { ...bodyOf('T/1', { price: 100.2 }), expenseData, apply_round: 1 };
  const { data } = await ask('POST', 'sales-orders', body);
  expect(data).toMatchObject({
    expenseData: { exp_2_amount: 500, exp_1_amount: -0.2 },
    net_amount: 600,
  });
  // The preview has to agree with the saved order, so the same body goes through both routes.
  const { summary } = (await ask('POST', 'transactions/calculate', body)).data;
  expect(summary.net_amount).toBe(600);
});

test('a line stays pending until later documents have taken all of it', async () => {
  const ask = await newUser();
  const { data: order } = await ask('POST', 'sales-orders', bodyOf('T/1', { qty: 10 }));
  const pending = async () => {
    const { data } = await ask('GET', `sales-orders/pending?party_id=${ambika}`);
    const line = data.find((row: { trans_main_id: number }) => row.trans_main_id === order.id);
    // A line that has been taken whole may be missing from the pending list, which counts as
    // nothing left.
    return line?.pending_qty ?? 0;
  };
  // What ties a later line to the order: the kind of voucher it comes from, the order's line and
  // the order itself.
  const taken = { from_vou_name_s: 'SOrd', ref_id: order.itemList[0].id, trans_main_id: order.id };
  expect(await pending()).toBe(10);

  const { data: challan } = await ask(
    'POST',
    'delivery-challans',
    bodyOf('C/1', { qty: 4, ...taken }),
  );
  expect(await pending()).toBe(6);
  const { data } = await ask('POST', 'sales-invoices', bodyOf('I/1', { qty: 6, ...taken }));
  expect(await pending()).toBe(0);
  // With 4 on the challan and 6 on the invoice nothing is left of the 10, and the order changes
  // its status without being saved again.
  expect((await ask('GET', `sales-orders/${order.id}`)).data.trans_status).toBe(1);

  // An edit replaces what the invoice took before and does not add to it: 10 - 4 - 5 leaves 1.
  // Deleting the challan then gives its 4 back, which makes 5.
  await ask('PUT', `sales-invoices/${data.record.id}`, bodyOf('I/1', { qty: 5, ...taken }));
  expect(await pending()).toBe(1);
  await ask('DELETE', `delivery-challans/${challan.id}`);
  expect(await pending()).toBe(5);
});

test('lines of an enquiry are sent without their ids, and what was quoted stays quoted', async () => {
  const ask = await newUser();
  // Item 1 stands on two lines, so the item alone does not tell which of them was quoted.
  const itemData = [1, 2, 1].map((item_id) => ({ item_id, qty: 5, price: 100 }));
  const { data: enquiry } = await ask('POST', 'sales-enquiries', bodyOf('E/1', {}, { itemData }));
  const taken = { from_vou_name_s: 'SEnq', ref_id: enquiry.itemList[0].id };
  await ask('POST', 'sales-quotations', bodyOf('Q/1', { qty: 5, ...taken }));

  // A line put in front shifts all others, and none carries an id. Were lines matched by position,
  // the new first line would count as quoted and items 1, 2, 1 would stay pending; the expected 2,
  // 2, 1 shows that the mark stayed with a line of item 1.
  const changed = { itemData: [itemData[1], ...itemData] };
  await ask('PUT', `sales-enquiries/${enquiry.id}`, bodyOf('E/1', {}, changed));
  const { data } = await ask('GET', `sales-enquiries/pending?party_id=${ambika}`);
  const pending = data.filter((row: { trans_main_id: number }) => row.trans_main_id === enquiry.id);
  expect(pending.map(({ item_id }: { item_id: number }) => item_id)).toEqual([2, 2, 1]);
});

// The same follow-up status can mean different things on the two sides: 2 moves a sales enquiry to
// 1 but a purchase enquiry to 3.
test.each([
  ['sales', '1', { trans_status: 0, approve_by: expect.any(Number) }],
  ['sales', '2', { trans_status: 1 }],
  ['purchase', '2', { trans_status: 3 }],
  ['purchase', '3', { trans_status: 3 }],
])('a follow-up moves its %s enquiry by status %s', async (side, followup_status, moved) => {
  const ask = await newUser();
  const path = `${side}-enquiries`;
  const { data: enquiry } = await ask('POST', path, bodyOf('E/1', {}));
  const contact = { followup_status, date_time_col_1: `${today()} 10:30` };
  const { data } = await ask('POST', `${path}/${enquiry.id}/followups`, contact);
  expect((await ask('GET', `${path}/${enquiry.id}`)).data).toMatchObject(moved);
  await ask('DELETE', `${path}/followups/${data.id}`);
  expect((await ask('GET', `${path}/${enquiry.id}/followups`)).data).toEqual([]);
});

test('a number serves once, whatever the date says, also when two save it at the same moment', async () => {
  const ask = await newUser();
  const { next_number } = (await ask('GET', 'form-data/sales-quotation')).data;
  const body = { ...bodyOf('', {}), ...next_number };
  const [year] = financialYearOf(today()).split('-');
  // 31 March of the year's first calendar year is the last day of the financial year before. The
  // number must be taken all the same, although this date lies outside the open year.
  const bodies = [{ ...body, trans_date: `${year}-03-31` }, body];
  const answers = await Promise.all(bodies.map((each) => ask('POST', 'sales-quotations', each)));
  // `Promise.all` keeps the order of the requests, so the answers can be told apart: the first one
  // gets the number and the second is refused.
  expect(answers.map(({ http }) => http)).toEqual([200, 422]);
  const next = (await ask('GET', 'form-data/sales-quotation')).data.next_number;
  expect(next.trans_no).toBe(next_number.trans_no + 1);

  const saved = answers[0]?.data;
  // A document may keep its own number; the check for doubles must leave out the row being saved.
  const changed = await ask('PUT', `sales-quotations/${saved.id}`, body);
  expect(changed.http).toBe(200);
  // Whoever has it open can tell, also within the same second.
  expect(Date.parse(changed.data.updated_at)).toBeGreaterThan(Date.parse(saved.updated_at));

  // A revision shares the number of the quotation it replaces, and the list then shows the
  // revision alone.
  const revision = await ask('POST', `sales-quotations/${saved.id}/revise`, body);
  expect(revision.data).toMatchObject({ quote_rev_no: 1, trans_number: next_number.trans_number });
  const { data } = await ask('GET', `sales-quotations?search=${next_number.trans_number}`);
  expect(data.map(({ id }: { id: number }) => id)).toEqual([revision.data.id]);
});

test('an invoice is due anew with another customer or date, and else on the day that was agreed', async () => {
  const ask = await newUser();
  const agreed = addDays(today(), 7);
  const { data } = await ask('POST', 'sales-invoices', bodyOf('T/1', {}, { due_date: agreed }));
  // None of these edits sends a due date, so the server has to choose between keeping the old one
  // and working out a new one. Each is compared with the save before it.
  const dueAs = async (more: object) => {
    const saved = await ask('PUT', `sales-invoices/${data.record.id}`, bodyOf('T/1', {}, more));
    return saved.data.record.due_date;
  };
  expect(await dueAs({ remark: 'Handle with care' })).toBe(agreed);
  const ashaTraders = { party_id: 2 };
  expect(await dueAs(ashaTraders)).toBe(addDays(today(), 15));
  // The customer is the same as in the last save, so the date alone moves the due day: 15 days
  // from three days ago is 12 days from now.
  const earlier = { ...ashaTraders, trans_date: addDays(today(), -3) };
  expect(await dueAs(earlier)).toBe(addDays(today(), 12));
});

test('an owner approves an order or closes it, and reads how a quotation came about', async () => {
  const ask = await newUser();
  const { data: order } = await ask('POST', 'sales-orders', bodyOf('T/1', {}));
  const decide = async (approve_status: number) => {
    const decision = { id: order.id, approve_date: today(), approve_status, approve_note: '' };
    await ask('POST', `sales-orders/${order.id}/approve`, decision);
    const { approve_by, trans_status } = (await ask('GET', `sales-orders/${order.id}`)).data;
    return [approve_by > 0, trans_status];
  };
  expect(await decide(1)).toEqual([true, 0]);
  // Closing the order leaves the approver in place and moves the status alone.
  expect(await decide(2)).toEqual([true, 3]);

  const { data: first } = await ask('POST', 'sales-quotations', bodyOf('Q/1', {}));
  const cheaper = bodyOf('Q/1', { price: 90 }, { remark: 'Cheaper' });
  const { data: second } = await ask('POST', `sales-quotations/${first.id}/revise`, cheaper);
  const { data } = await ask('GET', `sales-quotations/${second.id}/history`);
  // The history runs from the newest revision to the oldest, and `toMatchObject` also demands that
  // there are exactly two.
  expect(data).toMatchObject([
    { id: second.id, quote_rev_no: 1, remark: 'Cheaper', net_amount: 90 },
    { id: first.id, net_amount: 100 },
  ]);
});

test('what was ordered of a quotation stays ordered when it is revised', async () => {
  const ask = await newUser();
  const itemData = [1, 2].map((item_id) => ({ item_id, qty: 5, price: 100 }));
  const { data: first } = await ask('POST', 'sales-quotations', bodyOf('Q/1', {}, { itemData }));
  const taken = { from_vou_name_s: 'SQuot', ref_id: first.itemList[0].id };
  await ask('POST', 'sales-orders', bodyOf('T/1', { qty: 5, ...taken }));

  // The lines go back with the ids of the first quotation, as a form would send them. The order
  // still refers to the old line, yet item 1 must not become pending again under the revision.
  const cheaper = { itemData: first.itemList.map((line: object) => ({ ...line, price: 90 })) };
  const { data: second } = await ask(
    'POST',
    `sales-quotations/${first.id}/revise`,
    bodyOf('Q/1', {}, cheaper),
  );
  const { data } = await ask('GET', `sales-quotations/pending?party_id=${ambika}`);
  const pending = data.filter((row: { trans_main_id: number }) => row.trans_main_id === second.id);
  expect(pending).toMatchObject([{ item_id: 2, price: 90 }]);
});

test('a challan keeps its transport, and the lots that its form does not know', async () => {
  const ask = await newUser();
  const stock_detail = '[{"batch_no":"B1","batch_qty":1}]';
  const masterDetails = { i_col_1: 2, s_col_1: 'LR-9' };
  const challan = bodyOf('C/1', { item_id: oil, stock_detail }, { masterDetails });
  const { data } = await ask('POST', 'delivery-challans', challan);
  const [{ id }] = data.itemList;
  // Leaves out both the transport and the lots, but names the line's id. Fields that were not sent
  // must survive the save.
  const changed = bodyOf('C/1', { id, item_id: oil }, { remark: 'Handle with care' });
  const saved = await ask('PUT', `delivery-challans/${data.id}`, changed);
  expect(saved.data).toMatchObject({
    transport_id: 2,
    lr_no: 'LR-9',
    itemList: [{ id, stock_detail }],
  });
});

test('lists and numbers are those of the year that is open', async () => {
  const ask = await newUser();
  const [, before] = (await ask('GET', 'firm/list')).data[0].financial_years;
  await ask('POST', 'auth/switch-firm', { firm_id: 1, year: before.financial_year });

  // Asks for far more than the 25 rows of a usual page, because the number of rows is used below
  // to predict the next number.
  const { data } = await ask('GET', 'purchase-invoices?per_page=500');
  const dates: string[] = data.map((row: { doc_date: string }) => row.doc_date);
  // `every` holds for an empty list too, so the test first makes sure that there is something to
  // check.
  expect(dates.length).toBeGreaterThan(0);
  expect(dates.every((date) => before.start_date <= date && date <= before.end_date)).toBe(true);
  const { next_number } = (await ask('GET', 'form-data/purchase-invoice')).data;
  expect(next_number.trans_no).toBe(dates.length + 1);
  expect(data.map((row: { doc_no: string }) => row.doc_no)).not.toContain(next_number.trans_number);
});

test('an invoice takes its lots, gives them back when edited, and never more than there is', async () => {
  const ask = await newUser();
  const stock = async () => (await ask('GET', `reports/batch-serial-stock?item_id=${oil}`)).data;
  const [lot] = (await stock()).lots;
  const invoice = (qty: number) => {
    const { unique_id, batch_no, location_id } = lot;
    const stock_detail = JSON.stringify([{ unique_id, batch_no, location_id, batch_qty: qty }]);
    return bodyOf('L/1', { item_id: oil, qty, stock_detail });
  };
  const left = async () => {
    const { lots } = await stock();
    // A lot that is used up may drop out of the report, which reads as 0.
    return (
      lots.find(({ unique_id }: { unique_id: number }) => unique_id === lot.unique_id)?.qty ?? 0
    );
  };
  // Needs a first lot of more than 4, as the invoice takes all but 4 of it.
  const { data } = await ask('POST', 'sales-invoices', invoice(lot.qty - 4));
  expect(await left()).toBe(4);
  // The invoice's own quantity counts as free while it is edited, so the limit is the whole lot
  // and not the 4 left over. One more than the lot is refused and changes nothing; exactly the lot
  // passes.
  expect((await ask('PUT', `sales-invoices/${data.record.id}`, invoice(lot.qty + 1))).http).toBe(
    422,
  );
  expect(await left()).toBe(4);
  expect((await ask('PUT', `sales-invoices/${data.record.id}`, invoice(lot.qty))).http).toBe(200);
  expect(await left()).toBe(0);
  await ask('DELETE', `sales-invoices/${data.record.id}`);
  expect(await left()).toBe(lot.qty);
});

// The first day of a financial year, one in its middle and its last day, since the books are
// generated up to the given day.
test.each(['2026-04-01', '2026-12-31', '2027-03-31'])('the sample books of %s add up', (day) => {
  for (const firm of sampleFirms(day)) {
    const documents = sampleDocuments(firm, day);
    for (const row of [...documents.values()].flat()) {
      const sum = (field: string) => sumDecimals(row.itemList.map((line) => line[field]));
      expect(row.taxable_amount).toBe(sum('taxable_amount'));
      const { expense_amount, round_off_amount } = row;
      const total = sumDecimals([sum('net_amount'), expense_amount, round_off_amount]);
      expect(row.net_amount).toBe(total);
      // IGST may appear only where the party's state differs from the firm's.
      expect(row.igst_amount === 0 || row.state_code !== firm.state_code).toBe(true);
      for (const line of row.itemList.filter(({ stock_detail }) => stock_detail)) {
        const lots: { batch_qty: number }[] = JSON.parse(String(line.stock_detail));
        expect(sumDecimals(lots.map(({ batch_qty }) => batch_qty))).toBe(line.qty);
      }
    }
    const invoices = documents.get('Sale') ?? [];
    // Whether an invoice is paid depends on its place in the list as well, so `at` must be the
    // index in the full list. The books need an open invoice due on the day itself, one overdue
    // and at least one paid.
    const open = invoices.filter((invoice, at) => !hasBeenPaid(invoice, at, day));
    expect(open.some(({ due_date }) => due_date === day)).toBe(true);
    expect(open.some(({ due_date }) => String(due_date) < day)).toBe(true);
    expect(open.length).toBeLessThan(invoices.length);
  }
});
