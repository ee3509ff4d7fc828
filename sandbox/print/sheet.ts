import { html } from 'hono/html';
import { formatDate } from '@/core/dates';
import type { Firm } from '../books';
import { text } from '../desk';
import { pictureData } from '../pictures';

/** What every voucher looks like on paper. Whatever stands in a text, `html` writes it as text. */

export type Html = ReturnType<typeof html>;

/** Those without a value are left out. */
export type Fact = readonly [label: string, value: unknown];

export interface PartyOnSheet {
  title: string;
  name: string;
  lines: readonly string[];
}

export interface SheetParts {
  firm: Firm;
  title: string;
  /** Says whose copy it is, or that it counts no more. */
  mark?: string;
  number: unknown;
  date: unknown;
  parties: readonly PartyOnSheet[];
  facts: readonly Fact[];
  /** From top to bottom. */
  body: readonly unknown[];
}

/** The head of the outer table stands on every page. */
export function sheet({ parties, facts, body, ...head }: SheetParts): Html {
  const about = html`<section class="about">
    <div>${parties.map(partyLines)}</div>
    ${factList(facts)}
  </section>`;
  const tells = parties.length > 0 || facts.some(([, value]) => text(value));
  return html`<table class="sheet">
    <thead><tr><td>${letterhead(head)}</td></tr></thead>
    <tbody><tr><td>${tells && about}${body}</td></tr></tbody>
  </table>`;
}

type Head = Omit<SheetParts, 'parties' | 'facts' | 'body'>;

function letterhead({ firm, title, mark, number, date }: Head): Html {
  const header = pictureData(firm.print_header);
  return html`${header && html`<img class="banner" src="${header}" alt="">`}
  <header>
    <div class="firm">${firmLines(firm, !header)}</div>
    <div class="voucher">
      <h1>${title}</h1>
      ${mark && html`<p>${mark}</p>`}
      ${factList([
        ['No.', number],
        ['Date', formatDate(date)],
      ])}
    </div>
  </header>`;
}

/** A header of the firm's own may lack its GSTIN, which every bill has to tell. */
function firmLines(firm: Firm, isWhole: boolean): Html {
  const { firm_name, gstin, address, village_name, pincode, pan_no, mobile_no, firm_email } = firm;
  const told = (...texts: unknown[]) => texts.map(text).filter(Boolean).join(' · ');
  const registration = told(gstin && `GSTIN ${gstin}`, pan_no && `PAN ${pan_no}`);
  if (!isWhole) return html`<strong>${registration}</strong>`;
  return html`${picture(firm.firm_logo)}
  <div>
    <h1>${firm_name}</h1>
    <p>${addressText(address, village_name, pincode)}</p>
    <p>${told(stateText(firm), mobile_no, firm_email)}</p>
    <strong>${registration}</strong>
  </div>`;
}

function partyLines({ title, name, lines }: PartyOnSheet): Html {
  return html`<address>
    <h2>${title}</h2>
    <strong>${name}</strong>
    ${lines.filter(Boolean).map((line) => html`<p>${line}</p>`)}
  </address>`;
}

export function factList(facts: readonly Fact[]): Html {
  const told = facts.filter(([, value]) => text(value || ''));
  const rows = told.map(
    ([label, value]) => html`<div><dt>${label}</dt><dd>${text(value)}</dd></div>`,
  );
  return html`<dl>${rows}</dl>`;
}

function picture(path: unknown): Html | undefined {
  const data = pictureData(path);
  return data ? html`<img src="${data}" alt="">` : undefined;
}

export interface Column<Row> {
  title: string;
  cell: (row: Row, at: number) => unknown;
  /** Stands on the right, in figures of one width. */
  isFigure?: boolean;
  /** Below the rows. */
  total?: string;
}

/** A column that no row fills is left out. */
export function grid<Row>(described: readonly Column<Row>[], rows: readonly Row[]): Html {
  const columns = described
    .map((column) => ({
      title: column.title,
      total: column.total,
      look: column.isFigure ? 'figure' : 'text',
      cells: rows.map(column.cell),
    }))
    .filter(({ cells }) => cells.some(Boolean));
  const rowOf = (contentOf: (column: (typeof columns)[number]) => unknown, kind = '') => {
    const cells = columns.map(
      (column) => html`<td class="${column.look}">${contentOf(column)}</td>`,
    );
    return html`<tr class="${kind}">${cells}</tr>`;
  };
  return html`<table class="grid">
    <thead>
      <tr>${columns.map(({ title, look }) => html`<th class="${look}">${title}</th>`)}</tr>
    </thead>
    <tbody>
      ${rows.map((_, at) => rowOf(({ cells }) => cells[at]))}
      ${columns.some(({ total }) => total) && rowOf(({ total }) => total, 'total')}
    </tbody>
  </table>`;
}

/** A text under its heading, where there is one. */
export function titled(title: string, content: unknown): Html | undefined {
  return content ? html`<h2>${title}</h2><div>${content}</div>` : undefined;
}

/** What is said in the end, and who signs for it. */
export function closing(firm: Firm, content: readonly unknown[]): Html {
  const footer = pictureData(firm.print_footer);
  return html`<section class="closing">
    <div>${content}</div>
    <div class="signature">
      <p>For ${firm.firm_name}</p>
      ${picture(firm.auth_sign)}
      <p>Authorised Signatory</p>
    </div>
    ${footer && html`<img class="banner" src="${footer}" alt="">`}
  </section>`;
}

/** An address in one line. Many name their town already. */
export function addressText(address: unknown, town: unknown, pincode: unknown): string {
  const street = text(address).replace(/\s*\n\s*/g, ', ');
  const isNamed = street.toLowerCase().endsWith(text(town).toLowerCase());
  const place = [street, isNamed ? '' : text(town)].filter(Boolean).join(', ');
  return [place, text(pincode)].filter(Boolean).join(' - ');
}

export function stateText({ state_name, state_code }: Record<string, unknown>): string {
  return state_name ? `${state_name} (${state_code})` : '';
}
