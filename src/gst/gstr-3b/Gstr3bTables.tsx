/*
 * Draws the two parts of GSTR-3B either as tables or as cards, depending on the view mode of the
 * report. Both views read the same rows and the same list of columns, and format each amount with
 * the same function. A line that names a section can be opened, and every such press, from a row,
 * a chip or a card, ends in one function that builds the address of the voucher list. Where a
 * table line carries an extra chip, the cards get an additional card in its place.
 */
import { useNavigate } from 'react-router';
import { dropSecondPress } from '@/shared/keys/second-press';
import type { ReportAnswer } from '@/shared/report/fetchers';
import { ReportCards } from '@/shared/report/ReportCards';
import type { ReportBodyProps } from '@/shared/report/report-controls';
import type { ReportPeriod } from '@/shared/report/report-filters';
import type { ReportCard } from '@/shared/report/report-rows';
import { useReportViewMode } from '@/shared/report/view-mode';
import tables from '../tables.module.css';
import styles from './Gstr3bTables.module.css';
import { formatGstr3bCell, type Gst3bSection, type Gstr3bRow } from './rows';

export interface Gstr3bFilters extends ReportPeriod {
  /** YYYY-MM */
  month: string;
  /** '1' as per the books, '2' as per the online statement. */
  report_type: string;
}

export interface Gstr3bPart {
  heading: string;
  rows: readonly Gstr3bRow[];
}

type OpenSection = (section: Gst3bSection) => void;

/**
 * The names are keys into a row's amounts, and being literal they are accepted as amount names by
 * the formatter. Tables use the long title, cards the short one. The heading rows span these five
 * and the two text columns, so their colSpan must change along with this list.
 */
const columns = [
  { name: 'taxable', title: 'Taxable Value', short: 'Taxable' },
  { name: 'igst', title: 'IGST', short: 'IGST' },
  { name: 'cgst', title: 'CGST', short: 'CGST' },
  { name: 'sgst', title: 'SGST / UTGST', short: 'SGST' },
  { name: 'cess', title: 'Cess', short: 'Cess' },
] as const;

/** Both parts of the return, each a table or cards. A line leads to its vouchers, as the fields stand. */
export function Gstr3bTables({
  shown,
  filters: { from_date, to_date, report_type },
}: ReportBodyProps<Gstr3bFilters, ReportAnswer, Gstr3bPart>) {
  const { isTableView } = useReportViewMode();
  const navigate = useNavigate();

  // The query carries what the voucher list reads back from its address, for example
  // section=nil_exempt and report_type=2 next to both dates. The month is left out because the
  // dates already say it, and they may cover something other than a whole month.
  const open: OpenSection = (section) => {
    dropSecondPress();
    const query = new URLSearchParams({ section, from_date, to_date, report_type });
    navigate(`/reports/gst/gstr-3b/transactions?${query}`);
  };

  // The heading serves as the key, so no two parts may share one. For cards, a line without a
  // section yields no opener and leads nowhere.
  return shown.rows.map(({ heading, rows }) => (
    <section key={heading} className={styles.part}>
      <h2>{heading}</h2>
      {isTableView ? (
        <PartTable rows={rows} open={open} />
      ) : (
        <ReportCards
          rows={rows.flatMap(withChip)}
          card={cardOf}
          openerOf={({ drilldownSection }) => drilldownSection && (() => open(drilldownSection))}
        />
      )}
    </section>
  ));
}

interface PartTableProps {
  rows: readonly Gstr3bRow[];
  open: OpenSection;
}

function PartTable({ rows, open }: PartTableProps) {
  return (
    <div className={tables.scroller}>
      <table className={tables.table}>
        <thead>
          <tr>
            <th scope="col">Particulars</th>
            <th scope="col">Place of Supply</th>
            {columns.map(({ name, title }) => (
              <th key={name} scope="col" data-numeric>
                {title}
              </th>
            ))}
          </tr>
        </thead>
        <tbody>
          {rows.map((row) => (
            <Line key={row.id} row={row} open={open} />
          ))}
        </tbody>
      </table>
    </div>
  );
}

function Line({ row, open }: { row: Gstr3bRow; open: OpenSection }) {
  const { kind, particulars, pos, drilldownSection, extraChip } = row;
  // Headings have no amounts and take the full width: particulars, place of supply and five
  // amounts make seven. Everything below this return deals with data and total lines.
  if (kind === 'section' || kind === 'subheader') {
    return (
      <tr data-kind={kind}>
        <td colSpan={7}>{particulars}</td>
      </tr>
    );
  }
  // Undefined for a line with nothing behind it, such as a total. That one value decides whether
  // there is a button, whether the row is marked as one that opens, and whether a click does
  // anything.
  const openLine = drilldownSection && (() => open(drilldownSection));
  return (
    <tr
      data-stands-out={kind === 'total' || undefined}
      data-opens={openLine ? true : undefined}
      onClick={() => {
        // A figure that was picked to be copied is no click on its row.
        if (String(window.getSelection()) === '') openLine?.();
      }}
    >
      <td>
        {openLine ? (
          <button
            type="button"
            className={styles.link}
            onClick={(event) => {
              // Otherwise the click would go on to the row, whose own handler would open the same
              // list a second time. The button is there so that the line can also be opened from
              // the keyboard.
              event.stopPropagation();
              openLine();
            }}
          >
            {particulars}
          </button>
        ) : (
          particulars
        )}
        {extraChip && (
          <button
            type="button"
            className="nv-chip"
            onClick={(event) => {
              // The row leads somewhere else than the chip. If the click went on, the press on
              // 'Purchase C/D Note' would open cndn_purc_reg and then all_other_itc on top of it.
              event.stopPropagation();
              open(extraChip.section);
            }}
          >
            {extraChip.label}
          </button>
        )}
      </td>
      <td>{pos}</td>
      {columns.map(({ name }) => (
        <td key={name} data-numeric>
          {formatGstr3bCell(row, name)}
        </td>
      ))}
    </tr>
  );
}

/** Among cards, what else a line leads to stands below it. */
function withChip(row: Gstr3bRow): Gstr3bRow[] {
  const { extraChip } = row;
  if (!extraChip) return [row];
  // The chip's section serves as the id and as the target of the new card. Ids of the built lines
  // begin with a table number, such as 4-all_other_itc, so cndn_purc_reg does not collide with
  // them. It has no amounts and so shows no figures.
  const { label: particulars, section: drilldownSection } = extraChip;
  return [row, { id: drilldownSection, kind: 'data', particulars, drilldownSection }];
}

/**
 * Has to name every kind of row, since cardOf looks the level up without a fallback.
 */
const levels = { section: 'group', subheader: 'group', data: 'entry', total: 'total' } as const;

/**
 * An amount the line lacks is formatted as an empty text and drops out, so a line of table 3.2
 * shows Taxable and IGST alone. A zero is formatted as a dash and stays. Headings have no figures
 * at all.
 */
function cardOf(row: Gstr3bRow): ReportCard {
  const figures = columns.map(({ name, short }) => ({
    label: short,
    value: formatGstr3bCell(row, name),
  }));
  return {
    title: row.particulars,
    subtitle: row.pos && `POS: ${row.pos}`,
    level: levels[row.kind],
    figures: row.amounts && figures.filter(({ value }) => value),
  };
}
