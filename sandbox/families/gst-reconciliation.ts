/*
 * Serves the reconciliation of purchases with GSTR-2B: a portal session, the runs, the lines of a
 * run and the monthly credit claims. A run is created from an upload or, once a session exists,
 * from the portal, and its lines are then read or changed by way of the run. Sessions, runs and
 * claims are tables on the desk, and line changes are written straight into the rows that
 * reconLines returns.
 */
import { isRecord } from '@/core/json';
import { portalPeriodOf } from '@/gst/return-periods';
import { nextId, seedTable } from '../books';
import { addDays, financialYearOf, firstDay, now } from '../calendar';
import { type Api, bodyOf, deskOf, type Request, text } from '../desk';
import { ok, refuse } from '../envelope';
import { type ClaimRow, linesAnswer, monthlyCredit } from '../gst/recon-answers';
import {
  linkLines,
  type ReconLineRow,
  reconLines,
  reconRun,
  removeRun,
  runsTable,
} from '../gst/recon-lines';
import { isSampleFirm } from '../sample/firms';

const path = '/gst/reconciliation';
const sessions = 'portal-sessions';
const claims = 'itc-claims';

// Sample firms start with one run for the month before the current day; other firms start with
// none. On 2024-05-17 the first of the month less one day gives 2024-04-30, which works for months
// of any length and across a new year.
seedTable(runsTable, (firm, day) => {
  if (!isSampleFirm(firm)) return [];
  const lastMonth = addDays(`${day.slice(0, 7)}-01`, -1);
  const return_period = portalPeriodOf(lastMonth);
  return [
    {
      id: 1,
      return_period,
      from_date: firstDay(financialYearOf(lastMonth)),
      source: 'JSON',
      file_name: `GSTR2B_${return_period}.json`,
      created_at: `${day} 09:30:00`,
    },
  ];
});

/** Purchases laid beside the GSTR-2B statement, and the tax credit that follows. */
export default function gstReconciliation(api: Api): void {
  addPortal(api);
  addRuns(api);
  addLines(api);
  api.get(`${path}/itc`, (request) =>
    ok(monthlyCredit(deskOf(request), text(request.req.query('period')))),
  );
  api.post(`${path}/itc`, (request) => {
    const claim = bodyOf(request) as unknown as ClaimRow;
    const rows = deskOf(request).rows<ClaimRow>(claims);
    // One claim is kept for a period. If the period is new, the index is -1 and the splice at the
    // end removes nothing and appends; otherwise the old row is replaced and its id is kept.
    const at = rows.findIndex(({ period }) => period === claim.period);
    rows.splice(at < 0 ? rows.length : at, 1, { ...claim, id: rows[at]?.id ?? nextId(rows) });
    return ok(null, 'Saved successfully.');
  });
}

function addPortal(api: Api): void {
  // Nothing is sent here; the session route below compares with one fixed code.
  api.post(`${path}/portal-otp`, () => ok(null, 'OTP sent.'));
  api.get(`${path}/portal-session`, (request) =>
    ok({ session: deskOf(request).read(sessions)[0] ?? null }),
  );
  api.post(`${path}/portal-session`, (request) => {
    if (bodyOf(request).otp !== '123456') throw refuse('This OTP is not valid.');
    const session = { id: 1, created_at: now() };
    // Replaces the first row or fills the empty table, so signing in again leaves a single
    // session.
    deskOf(request).rows(sessions).splice(0, 1, session);
    return ok({ session });
  });
}

function addRuns(api: Api): void {
  // Rows are appended when created, so reversing them puts the newest run first.
  api.get(`${path}/runs`, (request) => ok({ runs: deskOf(request).read(runsTable).toReversed() }));
  api.post(`${path}/runs`, (request) => {
    const { gstr2b, sheets } = bodyOf(request);
    // One of the two must be an object. Their content is not stored with the run; it only decides
    // which source is named.
    if (!isRecord(gstr2b) && !isRecord(sheets)) throw refuse('This file is no GSTR-2B statement.');
    return createRun(request, sheets ? 'Excel' : 'JSON');
  });
  api.post(`${path}/runs/portal`, (request) => {
    // The session is checked for existence, not for age.
    if (deskOf(request).read(sessions).length === 0) {
      throw refuse('There is no session with the GST portal. Please request an OTP first.');
    }
    return createRun(request, 'Portal');
  });
  api.delete(`${path}/runs/:id`, (request) => {
    const desk = deskOf(request);
    removeRun(desk, reconRun(desk, request.req.param('id')));
    return ok(null, 'Deleted successfully.');
  });
}

/**
 * Shared by uploads and the portal, which differ only in the source they pass. The period is
 * stored in the form of the portal, the same as in the seeded run.
 */
function createRun(request: Request, source: string): Response {
  const { period, from_date, tolerance, file_name } = bodyOf(request);
  const runs = deskOf(request).rows(runsTable);
  const run = {
    id: nextId(runs),
    return_period: portalPeriodOf(text(period)),
    from_date: text(from_date),
    tolerance,
    source,
    file_name,
    created_at: now(),
  };
  runs.push(run);
  return ok({ run_id: run.id }, 'Reconciliation run created.');
}

function addLines(api: Api): void {
  api.get(`${path}/runs/:id/lines`, (request) => {
    const desk = deskOf(request);
    const lines = reconLines(desk, reconRun(desk, request.req.param('id')));
    return ok(linesAnswer(lines, request.req.query()));
  });
  api.post(`${path}/runs/:id/lines`, (request) => {
    const desk = deskOf(request);
    const run = reconRun(desk, request.req.param('id'));
    const { op, ids, remark, portal_line_id, books_line_id } = bodyOf(request);
    // Linking names two lines by their own fields instead of a list of ids, so it is handled
    // before the table of changes is looked up.
    if (op === 'link') {
      linkLines(desk, run.id, portal_line_id, books_line_id);
      return ok(null, 'Lines linked.');
    }
    const change = changes[text(op)];
    if (!change) throw refuse('This operation is not known.');
    const all = reconLines(desk, run);
    // A set counts repeated ids once. For the ids 4, 4 and 9 its size is 2; if 9 belongs to
    // another run, only one line is found and the request is refused before any line has changed.
    const wanted = new Set(Array.isArray(ids) ? ids : []);
    const lines = all.filter(({ id, status }) =>
      op === 'acceptMatched' ? status === 'MATCHED' : wanted.has(id),
    );
    if (op !== 'acceptMatched' && lines.length !== wanted.size) {
      throw refuse('Not all of these lines belong to this run.');
    }
    // The functions in changes alter the line in place and return nothing of use, so the lines
    // must be the stored rows and not copies.
    for (const line of lines) change(line, text(remark));
    return ok(null, 'Lines updated.');
  });
}

/**
 * An action that is already set stays. Accepting all matched lines thus leaves those alone that
 * were ignored earlier.
 */
const accept = (line: ReconLineRow) => {
  line.action ||= 'ACCEPTED';
};
/**
 * Takes back just the named action: unaccept leaves an ignored line as it is, and restore leaves
 * an accepted one. The remark is cleared along with it.
 */
const reopen = (action: string) => (line: ReconLineRow) => {
  if (line.action === action) Object.assign(line, { action: '', remark: '' });
};

const changes: Readonly<Record<string, (line: ReconLineRow, remark: string) => void>> = {
  accept,
  acceptMatched: accept,
  unaccept: reopen('ACCEPTED'),
  // Unlike accepting, this overwrites an earlier action, so an accepted line can be ignored
  // directly.
  ignore: (line, remark) => Object.assign(line, { action: 'IGNORED', remark }),
  restore: reopen('IGNORED'),
};
