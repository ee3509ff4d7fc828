import { collection } from '../collection';
import type { Api } from '../desk';

export default function hsnCodes(api: Api): void {
  collection(api, { path: 'hsn', unique: { hsn: 'This HSN code exists already.' } });
}
