/*
 * Shows the picker in its main states on one page: a long local list with clearing and creating, a
 * search on the service, a stored name without options, a compact field and a disabled one. The
 * local list is filtered by the picker itself. The party field instead hands each typed text to
 * the service and collects the pages of the answer.
 */
import { useCallback, useEffect, useRef, useState } from 'react';
import { apiClient } from '@/core/api-client';
import type { PaginationMeta } from '@/core/api-types';
import type { SearchableSelectOption } from './options';
import { SearchableSelect } from './SearchableSelect';

const cities = ['Ahmedabad', 'Surat', 'Rajkot', 'Vadodara', 'Jamnagar'];

/**
 * Only every third product gets a second line: index 3 gives "Rate: ₹13", while index 4 spreads
 * false, which adds no key.
 */
const products: SearchableSelectOption[] = Array.from({ length: 5000 }, (_, index) => ({
  value: index + 1,
  label: `Product ${index + 1}`,
  code: `P-${String(index + 1).padStart(4, '0')}`,
  badge: cities[index % cities.length],
  ...(index % 3 === 0 && { sublabel: `Rate: ₹${(index % 90) + 10}` }),
}));

export default function SearchableSelectSpecimen() {
  const [product, setProduct] = useState('');
  const [created, setCreated] = useState('');
  return (
    <main style={{ display: 'grid', gap: 16, maxWidth: 420, padding: 16 }}>
      <SearchableSelect
        label="Product"
        required
        clearable
        options={products}
        value={product}
        onSelect={setProduct}
        onCreateNew={setCreated}
        createNewLabel="Create Item"
      />
      <output>{created}</output>
      <PartyOfService />
      <SearchableSelect
        label="Stored with the record"
        value={99}
        selectedLabel="A party of long ago"
        clearable
        onSelect={() => {}}
      />
      <SearchableSelect label="In a table" compact options={products} onSelect={() => {}} />
      <SearchableSelect label="Closed" disabled options={products} value={7} onSelect={() => {}} />
    </main>
  );
}

interface PartyRow {
  id: number;
  party_name: string;
  party_code?: string;
}

function PartyOfService() {
  const [parties, setParties] = useState<PartyRow[]>([]);
  const [meta, setMeta] = useState<PaginationMeta>();
  const [isSearching, setSearching] = useState(false);
  // The whole row is kept, not just its id, because a later search replaces the parties and the
  // name must still be shown.
  const [party, setParty] = useState<PartyRow>();
  const search = useRef('');
  // Number of the latest request; an answer with a lower one is out of date.
  const newest = useRef(0);

  const read = useCallback(async (page: number) => {
    newest.current += 1;
    const request = newest.current;
    const answer = await apiClient.getPaginated<PartyRow>('parties', {
      search: search.current,
      page,
      per_page: 25,
    });
    // Answers can arrive out of order: if request 2 starts before 1 is back, 1 is dropped here and
    // cannot overwrite the newer list.
    if (request !== newest.current) return;
    // Page 1 starts a new list, later pages are added to the one shown.
    setParties((shown) => (page === 1 ? answer.data : [...shown, ...answer.data]));
    setMeta(answer.meta);
  }, []);
  useEffect(() => void read(1), [read]);

  return (
    <SearchableSelect
      label="Party"
      options={parties.map((row) => ({
        value: row.id,
        label: row.party_name,
        code: row.party_code,
      }))}
      value={party?.id}
      selectedLabel={party?.party_name}
      onSelect={(value) => setParty(parties.find((row) => String(row.id) === value))}
      onSearchChange={async (text) => {
        // Must be set before the read, which takes the text from this ref and so stays the same
        // function across renders.
        search.current = text.trim();
        setSearching(true);
        await read(1);
        setSearching(false);
      }}
      isSearching={isSearching}
      totalCount={meta?.total}
      hasMore={meta !== undefined && meta.page < meta.last_page}
      onLoadMore={() => read((meta?.page ?? 0) + 1)}
    />
  );
}
