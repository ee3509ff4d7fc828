/** Writes YYYY-MM-DD hh:mm:ss. */
const indianTime = new Intl.DateTimeFormat('sv-SE', {
  timeZone: 'Asia/Kolkata',
  dateStyle: 'short',
  timeStyle: 'medium',
});

/**
 * This moment in India, wherever the sandbox runs, as records are stamped with it. It comes a second after the last
 * stamp at least, if one is given: days lie between two saves of a real record, and stamps tell whole seconds.
 */
export function now(last = ''): string {
  const next = Date.parse(`${last.replace(' ', 'T')}+05:30`) + 1000;
  return indianTime.format(Math.max(Date.now(), next || 0));
}

/** Today as YYYY-MM-DD. */
export function today(): string {
  return now().slice(0, 10);
}

export function addDays(date: string, days: number): string {
  const moved = new Date(`${date}T00:00:00Z`);
  moved.setUTCDate(moved.getUTCDate() + days);
  return moved.toISOString().slice(0, 10);
}

/** The financial year that a date lies in, as "2026-2027". */
export function financialYearOf(date: string): string {
  const year = Number(date.slice(0, 4)) - (date.slice(5, 7) < '04' ? 1 : 0);
  return `${year}-${year + 1}`;
}

export function yearBefore(financialYear: string): string {
  const first = Number(financialYear.slice(0, 4));
  return `${first - 1}-${first}`;
}

export function firstDay(financialYear: string): string {
  return `${financialYear.slice(0, 4)}-04-01`;
}

export function lastDay(financialYear: string): string {
  return `${financialYear.slice(5, 9)}-03-31`;
}

/** "26-27", as voucher prefixes write the year. */
export function shortYear(financialYear: string): string {
  return `${financialYear.slice(2, 4)}-${financialYear.slice(7, 9)}`;
}

/** Every month that the period touches, as YYYY-MM, also those without a voucher. */
export function monthsBetween(from: string, to: string): string[] {
  const months: string[] = [];
  let [year = 0, month = 0] = from.split('-').map(Number);
  // A garbled date of an address lies behind every month.
  const last = /^\d{4}-\d\d/.exec(to)?.[0] ?? '';
  const current = () => `${year}-${String(month).padStart(2, '0')}`;
  while (year > 0 && current() <= last) {
    months.push(current());
    month += 1;
    if (month > 12) [year, month] = [year + 1, 1];
  }
  return months;
}
