/*
 * Puts the card for adding lines and the picker of pending items on one page, to be tried by hand.
 * The chosen source is the state that drives it: picking one from the card's menu opens the
 * picker, and dismissing clears it again. A confirmed result is kept apart from the source, so it
 * stays on the page after the picker has closed.
 */
import { useState } from 'react';
import type { Item } from '@/core/product';
import { inform, notify } from '../feedback';
import { useCatalogue } from '../reads';
import { AddLineCard } from './AddLineCard';
import { PendingItemsPicker } from './PendingItemsPicker';
import type { LineTarget, PendingItemsResult } from './taken-lines';

interface Source extends LineTarget {
  label: string;
  endpoint: string;
  docNumberLabel: string;
  partyId: number;
  partyName: string;
}

const customer = { partyId: 1, partyName: 'Ambika Electric Stores' };
const supplier = { partyId: 28, partyName: 'Aravalli Cables' };

/**
 * The entries differ on purpose: one asks for stock details, one takes its prices from the
 * purchase side, and one has a party with an empty name, for which the picker's title shows a
 * dash.
 */
const sources: Source[] = [
  {
    ...customer,
    label: 'Sales Order',
    endpoint: 'sales-orders/pending',
    docNumberLabel: 'Order#:',
    defaultFromVouNameS: 'SOrd',
    targetVouNameS: 'Sale',
    includeStockDetails: true,
  },
  {
    ...supplier,
    label: 'Purchase Enquiry',
    endpoint: 'purchase-enquiries/pending',
    docNumberLabel: 'Enq#:',
    defaultFromVouNameS: 'PurEnq',
    targetVouNameS: 'POrd',
    defaultPriceSide: 'purchase',
  },
  {
    partyId: 999,
    partyName: '',
    label: 'Party without orders',
    endpoint: 'sales-orders/pending',
    docNumberLabel: 'Order#:',
    defaultFromVouNameS: 'SOrd',
    targetVouNameS: 'Sale',
  },
];

export default function PendingItemsSpecimen() {
  const [isDropdownOpen, setDropdownOpen] = useState(false);
  // Undefined means that the picker is closed; there is no separate flag to keep in step.
  const [source, setSource] = useState<Source>();
  const [result, setResult] = useState<PendingItemsResult>();
  const { data: items } = useCatalogue<Item>('items');
  return (
    <main style={{ display: 'grid', gap: 16, maxWidth: 720, padding: 16 }}>
      <AddLineCard
        isDropdownOpen={isDropdownOpen}
        onToggleDropdown={() => setDropdownOpen(!isDropdownOpen)}
        onAddManual={() => notify('A new line')}
        sourceOptions={sources.map((each) => ({
          id: each.label,
          label: `Create Entry: ${each.label}`,
          // The menu is closed first, so that it does not stay open behind the picker.
          onSelect: () => {
            setDropdownOpen(false);
            setSource(each);
          },
        }))}
      />
      {result && <Result {...result} />}
      <PendingItemsPicker
        targetVouNameS=""
        defaultFromVouNameS=""
        {...source}
        isOpen={source !== undefined}
        onDismiss={() => setSource(undefined)}
        itemCatalog={items}
        onError={(message) => notify(message, { tone: 'danger' })}
        onNoSelection={(message) => void inform(message)}
        onConfirmCreate={setResult}
      />
    </main>
  );
}

/**
 * Prints the figures as the result carries them and sums nothing itself. A discount is not shown,
 * so a discounted line does not add up from its quantity, price and rate alone.
 */
function Result({ items, summary, fromVouNameS, refId }: PendingItemsResult) {
  return (
    <section aria-label="New lines">
      <ul>
        {items.map((line) => (
          <li key={line.row_index}>
            {`${line.item_name}: ${line.qty} × ${line.price} + ${line.gst_per} % = ${line.net_amount}`}
          </li>
        ))}
      </ul>
      <p>{`Taxable ${summary.taxableAmount}, tax ${summary.totalTaxAmount}, net ${summary.netAmount}`}</p>
      <p>{`From ${fromVouNameS} ${refId}`}</p>
    </section>
  );
}
