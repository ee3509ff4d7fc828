/*
 * Registers three lists that are answered whole, without pages. Each row gets its ledger's name
 * when it is shown, looked up by the id it holds, so the name is not part of what save returns.
 * What a client may not decide is set on saving, after the sent fields are spread.
 */
import { collection } from '../collection';
import type { Api, Desk } from '../desk';
import { refuse } from '../envelope';
import { nameOf } from '../parties';
import { type ExpenseRow, type TaxClassRow, type TaxRow, taxTypeOf } from '../sample/taxes';

const wholeList = { perPage: Number.POSITIVE_INFINITY };

const ledgerName = (desk: Desk, id: unknown) => nameOf(desk, 'parties', id, 'party_name');

/** The taxes and expenses of documents, and the classes that join them. */
export default function taxMasters(api: Api): void {
  collection<TaxRow>(api, {
    path: 'taxes',
    search: ['tax_name'],
    ...wholeList,
    show: (tax, desk) => ({ ...tax, ledger_name: ledgerName(desk, tax.acc_id) }),
    // The mark comes from the stored row, or is 0 for a new one, whatever was sent; otherwise a
    // client could clear it and then get past the check in remove.
    save: (sent, old) => ({ ...sent, is_sys_tax: old?.is_sys_tax ?? 0 }),
    remove: ({ is_sys_tax }) => {
      if (is_sys_tax === 1) throw refuse('System tax cannot be deleted.');
    },
  });
  collection<ExpenseRow>(api, {
    path: 'expenses',
    search: ['exp_name'],
    ...wholeList,
    show: (expense, desk) => ({ ...expense, ledger_name: ledgerName(desk, expense.acc_id) }),
    save: (sent, old) => ({ ...sent, locked: old?.locked ?? 0 }),
    remove: ({ locked }) => {
      if (locked === 1) throw refuse('Locked expense cannot be deleted.');
    },
  });
  collection<TaxClassRow>(api, {
    path: 'tax-classes',
    search: ['tax_class_name', 'tax_class'],
    ...wholeList,
    show: (taxClass, desk) => ({ ...taxClass, ledger_name: ledgerName(desk, taxClass.sp_acc_id) }),
    // Written after the spread, so a tax_type that was sent gives way to the one derived from the
    // code.
    save: (sent) => ({ ...sent, tax_type: taxTypeOf(sent.tax_class) }),
  });
}
