/*
 * Makes the two sample firms, head office and Mumbai branch, for a given day, and tells sample
 * firms from created ones by their id. Both share contact, bank and financial years and differ in
 * state, address and GSTIN.
 */
import { type Firm, financialYear } from '../books';
import { financialYearOf, firstDay, yearBefore } from '../calendar';
import { gstinOf } from '../gstin';

/** The two firms of every new account, each with last year's books and this year's. */
export function sampleFirms(day: string): Firm[] {
  const year = financialYearOf(day);
  // The current year comes first in financial_years; the writer of the sample documents takes the
  // first as current and the second as the year before.
  const shared = {
    country_id: 101,
    country_name: 'India',
    contact_person: 'Meera Shah',
    mobile_no: '9825012345',
    bank_name: 'Bank of Surat',
    bank_branch: 'Navrangpura',
    acc_name: 'Sabarmati Trading Co.',
    acc_no: '00456120098431',
    ifsc_code: 'SRTB0000417',
    fy_start_date: firstDay(yearBefore(year)),
    financial_years: [financialYear(year, true), financialYear(yearBefore(year), false)],
  };
  // One PAN with two state codes: each GSTIN has to match the state_code of its firm below.
  const home = gstinOf('24', 'AAKCN4821F');
  const branch = gstinOf('27', 'AAKCN4821F');
  // The ids matter elsewhere: firm 1 gets the full number of sample documents, firm 2 a smaller
  // share and the extra branch rows.
  return [
    {
      ...shared,
      id: 1,
      firm_name: 'Sabarmati Trading Co.',
      firm_code: 'STC',
      gstin: home,
      tin_no: home,
      pan_no: 'AAKCN4821F',
      state_id: 4030,
      state_name: 'Gujarat',
      state_code: '24',
      firm_email: 'accounts@sabarmati-trading.example',
      address: '14 Ashram Road, Navrangpura, Ahmedabad',
      district_name: 'Ahmedabad',
      village_name: 'Ahmedabad',
      pincode: '380009',
    },
    {
      ...shared,
      id: 2,
      firm_name: 'Sabarmati Trading Co. (Mumbai)',
      firm_code: 'STM',
      gstin: branch,
      tin_no: branch,
      pan_no: 'AAKCN4821F',
      state_id: 4008,
      state_name: 'Maharashtra',
      state_code: '27',
      firm_email: 'mumbai@sabarmati-trading.example',
      address: '3 Mill Compound, Lower Parel, Mumbai',
      district_name: 'Mumbai',
      village_name: 'Mumbai',
      pincode: '400013',
    },
  ];
}

/** Firms that people create later start with empty books; their ids begin above the samples'. */
export const firstCreatedFirmId = 101;

/**
 * Goes by the id alone: 100 still counts as a sample, 101 does not.
 */
export function isSampleFirm({ id }: Firm): boolean {
  return id < firstCreatedFirmId;
}
