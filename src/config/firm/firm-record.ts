import { textOf } from '@/core/answers';
import type { JsonRecord } from '@/core/json';
import { defaultCountryId } from '@/core/lookups/countries';
import { blankIfZeroId } from '@/core/lookups/form-values';
import { defaultStateId } from '@/core/lookups/states';
import { missing } from '@/shared/form/checks';
import type { StoredForm } from '../stored-form';

/** A member of the record: the text that stands for it in the form, and what is sent for that text. */
interface Member {
  start: (stored: unknown) => string;
  sent: (entry: string) => unknown;
}

const text: Member = {
  start: (stored) => textOf(stored || ''),
  sent: (entry) => entry.trim(),
};

const code: Member = { ...text, sent: (entry) => entry.trim().toUpperCase() };

/** A path of the service, or a picture that was just chosen as a data URL. */
const picture: Member = {
  start: (stored) => (typeof stored === 'string' ? stored : ''),
  sent: (entry) => entry || null,
};

function idOr(usual: string): Member {
  return {
    start: (stored) => blankIfZeroId(stored) || usual,
    sent: (entry) => Number(entry) || Number(usual),
  };
}

/** In the order in which the service has them. */
const members = {
  id: idOr('1'),
  firm_code: text,
  firm_name: text,
  firm_slogan: text,
  firm_website: text,
  contact_person: text,
  mobile_no: text,
  firm_email: text,
  country_id: idOr(defaultCountryId),
  state_id: idOr(defaultStateId),
  district_name: text,
  village_name: text,
  address: text,
  pincode: text,
  delivery_country_id: idOr(defaultCountryId),
  delivery_state_id: idOr(defaultStateId),
  delivery_district_name: text,
  delivery_village_name: text,
  delivery_address: text,
  delivery_pincode: text,
  tin_no: text,
  reg_no: text,
  pan_no: code,
  cin_no: text,
  lic_no: text,
  bank_name: text,
  bank_branch: text,
  acc_name: text,
  acc_no: text,
  ifsc_code: code,
  swift_code: code,
  firm_logo: picture,
  auth_sign: picture,
  print_header: picture,
  print_footer: picture,
} satisfies Record<string, Member>;

type MemberName = keyof typeof members;

export type FirmEntries = Record<MemberName, string>;

function ofEach<Value>(
  value: (member: Member, name: MemberName) => Value,
): Record<MemberName, Value> {
  const values = Object.entries(members).map(([name, member]) => [
    name,
    value(member, name as MemberName),
  ]);
  return Object.fromEntries(values);
}

/** The record of the open firm, which stands on every printed voucher. */
export const firmForm: StoredForm<FirmEntries, JsonRecord> = {
  path: 'firm',
  start: (firm) => ofEach((member, name) => member.start(firm[name])),
  checks: [
    missing('firm_code', 'Firm Code is required.'),
    missing('firm_name', 'Firm Name is required.'),
    missing('contact_person', 'Contact Person is required.'),
    missing('mobile_no', 'Phone No. is required.'),
    missing('country_id', 'Country is required.'),
    missing('state_id', 'State is required.'),
  ],
  body: (entries) => ofEach((member, name) => member.sent(entries[name])),
  texts: {
    alert: 'Validation',
    saved: () => 'Firm information updated successfully!',
    failed: 'Failed to update firm info. Please check details.',
  },
  notice: 2000,
};

/** The delivery address of a firm that takes its goods in at the office. */
export function copyOfficialAddress(entries: FirmEntries): Partial<FirmEntries> {
  return {
    delivery_country_id: entries.country_id,
    delivery_state_id: entries.state_id,
    delivery_district_name: entries.district_name,
    delivery_village_name: entries.village_name,
    delivery_address: entries.address,
    delivery_pincode: entries.pincode,
  };
}
