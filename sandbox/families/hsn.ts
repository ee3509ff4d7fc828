/*
 * Keeps the HSN codes in a shared collection and copies the code and first tax rate into second
 * fields on saving.
 */
import { collection } from '../collection';
import type { Api } from '../desk';
import type { HsnRow } from '../sample/taxes';

export default function hsnCodes(api: Api): void {
  collection<HsnRow>(api, {
    path: 'hsn',
    unique: { hsn: 'This HSN code exists already.' },
    save: (sent) => ({ ...sent, hsn_code: sent.hsn, gst_per: sent.tax_1_per }),
  });
}
