/*
 * Lists an account's firms, makes up taxpayer details for a GSTIN and creates new firms. The
 * details are computed from the characters of the GSTIN alone, with no lookup beyond the list of
 * states. A new firm goes into the account's books with its financial years already opened.
 */
import { indianStates } from '@/core/lookups/states';
import { type FinancialYear, type Firm, financialYear, nextId } from '../books';
import { financialYearOf, monthsBetween, today } from '../calendar';
import { type Api, bodyOf, deskOf, text } from '../desk';
import { ok, refuse, refuseFields } from '../envelope';
import { firstCreatedFirmId } from '../sample/firms';

/** The firms of an account. */
export default function firms(api: Api): void {
  api.get('/firm/list', (request) => {
    const { account } = deskOf(request);
    return ok(account.firms);
  });

  api.get('/firms/gstin-details', (request) => {
    const gstin = text(request.req.query('gstin')).toUpperCase();
    const state = indianStates.find(({ code }) => code === gstin.slice(0, 2));
    // The pattern asks for 15 characters, and the first two must also be the code of a known
    // state.
    const isUnknown = !/^[0-9]{2}[A-Z]{5}[0-9]{4}[A-Z][0-9A-Z]{3}$/.test(gstin) || !state;
    // A GSTIN of zeros stands for one that is well formed and that nobody holds.
    if (isUnknown || gstin.slice(7, 11) === '0000')
      throw refuse('No taxpayer has this GSTIN.', 200);
    return ok(
      {
        tin_no: gstin,
        firm_name: `${gstin.slice(2, 5)} Enterprises`,
        address: `${Number(gstin.slice(7, 11))} Station Road`,
        pincode: gstin.startsWith('24') ? '395003' : '400001',
        country_id: 101,
        district_name: gstin.startsWith('24') ? 'Surat' : '',
        village_name: gstin.startsWith('24') ? 'Surat' : '',
        pan_no: gstin.slice(2, 12),
        state_id: state.id,
        state_name: state.name,
      },
      'GST details fetched successfully.',
    );
  });

  api.post('/firms', (request) => {
    const { account } = deskOf(request);
    const sent = bodyOf(request);
    const { firms } = account.books;
    const code = text(sent.firm_code).toUpperCase();
    if (!text(sent.firm_name)) throw refuseFields({ firm_name: 'Please enter the firm name.' });
    if (firms.some(({ firm_code }) => firm_code === code)) {
      throw refuseFields({ firm_code: 'This firm code is already in use.' });
    }
    const state = indianStates.find(({ id }) => id === Number(sent.state_id));
    // The sent fields come first so that the checked values override them. The id is never below
    // `firstCreatedFirmId`, even when the next free one would be. An unknown state falls back to
    // Gujarat.
    const firm: Firm = {
      ...sent,
      id: Math.max(nextId(firms), firstCreatedFirmId),
      firm_name: text(sent.firm_name),
      firm_code: code,
      gstin: text(sent.tin_no),
      state_id: state?.id ?? 4030,
      state_name: state?.name ?? 'Gujarat',
      state_code: state?.code ?? '24',
      financial_years: yearsSince(text(sent.fy_start_date) || today()),
    };
    firms.push(firm);
    // The user's access list is kept apart from the firms, so the new id has to be added there
    // too.
    account.user.firm_access.push(firm.id);
    return ok({ firm }, 'Firm created successfully.');
  });
}

/** Books that began on a day are open in each year since then; the latest one comes first. */
function yearsSince(day: string): FinancialYear[] {
  // Many months fall in the same year, and the Set keeps each year once in order of first sight.
  // The starting day's own year goes in first, so there is at least one year even if no months are
  // counted. Reversing puts the latest at index 0, the only one flagged true.
  const later = monthsBetween(day, today()).map((month) => financialYearOf(month));
  const years = [...new Set([financialYearOf(day), ...later])].reverse();
  return years.map((year, at) => financialYear(year, at === 0));
}
