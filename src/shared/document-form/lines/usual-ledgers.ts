/*
 * Holds the rules for ledger lines that apply where a form brings none of its own. The figures are
 * built anew from the context on each call, with quantity and mode as fixed fields, while the
 * checks demand a ledger and an amount. Callers go through ledgersOf to get the rule that applies.
 */
import { textOf } from '@/core/answers';
import { missing } from '../../form/checks';
import type { DocumentForm, LedgerRule } from '../document-form';
import { priceRequired } from '../usual-rules';
import {
  discountField,
  discountRateField,
  fixedField,
  grossField,
  priceField,
} from './editor-fields';

/** Lines on accounts, wherever the description has no words of its own for them. */
export const usualLedgers: LedgerRule = {
  add: 'Add ledger line',
  titles: { add: 'Add Ledger Line', edit: 'Edit Ledger Line' },
  sections: { ledger: 'Ledger Name', figures: 'Amount & Discount' },
  placeholder: 'Select Ledger',
  option: (ledger) => ({ sublabel: textOf(ledger.group_name) || 'Ledger' }),
  figures: (context) => [
    fixedField('qty', 'Quantity', '1'),
    fixedField('isLedger', 'Mode', 'Ledger Entry'),
    priceField(context, 'Amount'),
    discountRateField(context),
    discountField(context, 'Discount (₹)'),
    grossField(context, 'Gross Amount'),
  ],
  tax: { title: 'Taxes & HSN', hsn: true, rates: 'shown' },
  remark: { title: 'Item Remark', placeholder: 'Item notes' },
  checks: [
    missing('item_id', 'Please select a Ledger.'),
    priceRequired('Please enter an Amount greater than 0.'),
  ],
  // A missing or empty code reads 'HSN: N/A • Ledger Entry'.
  details: ({ hsn_code }) => `HSN: ${hsn_code || 'N/A'} • Ledger Entry`,
};

/**
 * A form's own rule replaces the usual one whole; the two are not merged.
 */
export function ledgersOf({ lines }: DocumentForm): LedgerRule {
  return lines.ledgers ?? usualLedgers;
}
