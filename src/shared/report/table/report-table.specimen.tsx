/*
 * Shows the report table in two modes, switched by a checkbox: with 20,000 made-up invoices handed
 * over at once, or with one page of them while the component plays the part of the service. In the
 * second mode the table's callbacks replace the `asked` state, from which the found invoices and
 * then the page are derived again.
 */
import { useMemo, useState } from 'react';
import { BrowserRouter } from 'react-router';
import { notify } from '../../feedback';
import { formatInr } from '../formats';
import type { ReportColumn } from './grid-rows';
import { ReportDataTable } from './ReportDataTable';
import styles from './report-table.specimen.module.css';

const parties = ['Shree Traders', 'Himalaya Hotel Supplies', 'Anand Electricals', 'ZENITH TOOLS'];

/** As many invoices as a busy firm writes in a year. */
const invoices = Array.from({ length: 20_000 }, (_, index) => ({
  trans_number: `INV/26-27/${index + 1}`,
  trans_date: `2026-${String((index % 9) + 4).padStart(2, '0')}-${String((index % 28) + 1).padStart(2, '0')}`,
  party_name: `${parties[index % 4]} ${(index * 7) % 500}`,
  city: index % 3 === 0 ? 'Ahmedabad' : 'Bengaluru',
  gstin: `24ABCDE${String(1000 + (index % 9000))}F1Z5`,
  qty: (index * 13) % 97,
  'rate.per.unit': formatInr(((index * 31) % 1000) + 0.5),
  taxable_amount: (index * 137) % 100_000,
  tax_amount: formatInr(((index * 137) % 100_000) * 0.18),
  net_amount: formatInr(((index * 137) % 100_000) * 1.18),
}));

/**
 * Only the paged table gets these; the other one is given no columns. The footer is a fixed sample
 * text, not a sum of the rows.
 */
const partyColumns: ReportColumn[] = [
  { key: 'party_name', title: 'Party Name', clickable: true },
  { key: 'city', title: 'City' },
  { key: 'net_amount', title: 'Net Amount', numeric: true, footer: '₹1,18,000.00' },
];

/** A year of invoices at once, and the same list a page at a time. */
export default function ReportTableSpecimen() {
  return (
    <BrowserRouter>
      <Tables />
    </BrowserRouter>
  );
}

function Tables() {
  const [isPaged, setPaged] = useState(false);
  // Kept above both tables, so page and search survive a switch to the other mode and back.
  const [asked, setAsked] = useState({ page: 1, perPage: 25, search: '' });
  // Depends on the search alone, so turning a page does not filter all invoices again. Only party
  // names are looked at, whereas the grid's own search reads every cell.
  const found = useMemo(() => {
    const text = asked.search.toLowerCase();
    return invoices.filter(({ party_name }) => party_name.toLowerCase().includes(text));
  }, [asked.search]);
  const page = useMemo(() => {
    // Pages count from 1: page 3 of 25 rows begins at index 50.
    const start = (asked.page - 1) * asked.perPage;
    return found.slice(start, start + asked.perPage);
  }, [found, asked]);
  const refresh = () => notify('Read again');

  return (
    <main className={styles.page}>
      <label>
        <input
          type="checkbox"
          className="nv-tick"
          checked={isPaged}
          onChange={(event) => setPaged(event.currentTarget.checked)}
        />
        A page at a time
      </label>
      {isPaged ? (
        <ReportDataTable
          reportId="paged"
          reportTitle="Parties"
          rows={page}
          columns={partyColumns}
          onRefresh={refresh}
          onRowClick={(row, position) => notify(`Row ${position}: ${row.trans_number}`)}
          onViewActionClick={(row, position) => notify(`Action ${position}: ${row.trans_number}`)}
          serverSide={{
            ...asked,
            total: found.length,
            lastPage: Math.ceil(found.length / asked.perPage),
            onPageChange: (page) => setAsked({ ...asked, page }),
            // Back to the first page, as the old one may no longer exist: 20,000 rows make 800
            // pages of 25 but only 200 of 100.
            onPerPageChange: (perPage) => setAsked({ ...asked, perPage, page: 1 }),
            // A search shortens the list too: "himalaya" leaves 5,000 invoices, so page 300 of 25
            // rows would be empty.
            onSearchChange: (search) => setAsked({ ...asked, search, page: 1 }),
          }}
        />
      ) : (
        <ReportDataTable
          reportId="invoices"
          reportTitle="Invoices (2026-27)"
          bannerTitle="INVOICES 01-04-2026 TO 31-03-2027"
          rows={invoices}
          summaryBadges={[`Invoices: ${invoices.length}`]}
          onRefresh={refresh}
        />
      )}
    </main>
  );
}
