/*
 * Lays out the firm form as tabs of field descriptions. Small builders turn a key, a label and a
 * placeholder into a field of one kind, and `firmTabs` puts them in the order of the screen. The
 * keys are those of `FirmEntries`, so each field reads and writes the text that `firmForm` makes
 * from the record and later turns back. The picture fields alone need something from outside: the
 * readings that the caller hands in.
 */
import {
  briefcaseOutline,
  businessOutline,
  imageOutline,
  locationOutline,
  ribbonOutline,
  walletOutline,
} from 'ionicons/icons';
import { firmFormCountries } from '@/core/lookups/countries';
import { firmFormStates } from '@/core/lookups/states';
import type { DigitsField, Field, TextField } from '@/shared/form/fields';
import type { NamedWork } from '@/shared/newest-work';
import type { FirmEntries } from './firm-record';
import { PictureSlot } from './PictureSlot';

export interface FirmTab {
  name: string;
  icon: string;
  title: string;
  /**
   * Keys are checked against `FirmEntries`, so a member renamed in `firm-record.ts` stops this
   * from compiling. A member without a field is not noticed: `id` has none, and still goes out
   * because `firmForm.body` walks over the members, not over the fields.
   */
  fields: readonly Field<FirmEntries>[];
  /** Takes the official address over. */
  copiesAddress?: true;
}

type Key = keyof FirmEntries;
type LineField = TextField<FirmEntries> | DigitsField<FirmEntries>;

/**
 * A field of one line, plain text unless `more` says otherwise.
 */
function line(
  key: Key,
  label: string,
  placeholder: string,
  more: Partial<Pick<LineField, 'kind' | 'required'>> & { capitals?: true } = {},
): Field<FirmEntries> {
  // `more` is spread last so that its `kind` wins: the pincode passes `digits`, which replaces
  // `text`. The cast is needed as `kind` may come from either type of the union, so the compiler
  // does not check that the options suit the kind; `capitals` beside `digits` would pass.
  return { kind: 'text', key, label, placeholder, ...more } as LineField;
}

function place(
  key: Key,
  label: string,
  placeholder: string,
  rows: readonly { id: number; name: string }[],
): Field<FirmEntries> {
  // Entries hold ids as text, so the options must too: the row with id 101 gets the value '101',
  // which matches the entry that `firmForm.start` makes from a stored 101.
  const options = rows.map(({ id, name }) => ({ value: String(id), label: name }));
  return { kind: 'choice', key, label, placeholder, options, required: true };
}

function street(key: Key, label: string, placeholder: string): Field<FirmEntries> {
  return { kind: 'long-text', key, label, placeholder, width: 'two-thirds' };
}

/**
 * A field drawn by `PictureSlot`. The label above the field and the name in messages may differ:
 * the signature is labelled 'Authorized Signature', yet a file too large is reported as
 * 'Authorized Sign file size should be less than 5MB.'
 */
function picture(
  key: Key,
  label: string,
  readings: NamedWork,
  nameInMessages = label,
): Field<FirmEntries> {
  return {
    kind: 'custom',
    key,
    label,
    width: 'half',
    // The slot knows no key, so its value, its change and its reading are all bound to `key` here.
    // With a reading of its own, a signature can be chosen while the logo is still being read. The
    // three must name the same field, or a picture would land in another one.
    render: ({ id, values, change }) => (
      <PictureSlot
        id={id}
        name={nameInMessages}
        value={values[key]}
        change={(value) => change(key, value)}
        reading={readings.of(key)}
      />
    ),
  };
}

/** Pictures are read while the user goes on, each under the name of its own field. */
export function firmTabs(readings: NamedWork): readonly FirmTab[] {
  // The Delivery tab holds the same six members that `copyOfficialAddress` fills. A field added to
  // either address needs its counterpart in the other tab and in that function, or the copy will
  // leave it behind.
  return [
    {
      name: 'Basic',
      icon: businessOutline,
      title: 'BASIC INFORMATION',
      fields: [
        line('firm_code', 'Firm Code', 'e.g. NV', { required: true }),
        line('firm_name', 'Firm Name', 'e.g. Plovex', { required: true }),
        line('firm_slogan', 'Slogan', 'Firm Slogan'),
        line('firm_website', 'Website', 'www.example.com', { kind: 'url' }),
        line('contact_person', 'Contact Person', 'Contact Person Name', { required: true }),
        line('mobile_no', 'Phone No.', 'Phone / Mobile No.', { kind: 'tel', required: true }),
        line('firm_email', 'Email ID', 'accounts@example.com', { kind: 'email' }),
      ],
    },
    {
      name: 'Address',
      icon: locationOutline,
      title: 'OFFICIAL ADDRESS',
      fields: [
        place('country_id', 'Country', 'Select Country', firmFormCountries),
        place('state_id', 'State', 'Select State', firmFormStates),
        line('district_name', 'District Name', 'District'),
        line('village_name', 'Village / City', 'City / Village'),
        street('address', 'Address', 'Complete Street Address'),
        line('pincode', 'Pincode', 'Pincode', { kind: 'digits' }),
      ],
    },
    {
      name: 'Delivery',
      icon: briefcaseOutline,
      title: 'DELIVERY ADDRESS',
      copiesAddress: true,
      fields: [
        place('delivery_country_id', 'Delivery Country', 'Select Country', firmFormCountries),
        place('delivery_state_id', 'Delivery State', 'Select State', firmFormStates),
        line('delivery_district_name', 'Delivery District', 'District'),
        line('delivery_village_name', 'Delivery Village / City', 'City / Village'),
        street('delivery_address', 'Delivery Address', 'Delivery Address'),
        line('delivery_pincode', 'Delivery Pincode', 'Pincode', { kind: 'digits' }),
      ],
    },
    {
      name: 'Tax & Reg',
      icon: ribbonOutline,
      title: 'TAX & STATUTORY DETAILS',
      fields: [
        line('tin_no', 'TIN / GSTIN No.', 'e.g. 24AAACG0123M1Z5', { capitals: true }),
        line('reg_no', 'Reg. No.', 'Registration No.'),
        line('pan_no', 'PAN No.', 'e.g. AAZFP2710M', { capitals: true }),
        line('cin_no', 'CIN No.', 'Corporate Identity No.', { capitals: true }),
        line('lic_no', 'Licence No.', 'Trade / Factory License'),
      ],
    },
    {
      name: 'Bank',
      icon: walletOutline,
      title: 'BANK ACCOUNT DETAILS',
      fields: [
        line('bank_name', 'Bank Name', 'e.g. State Bank of India'),
        line('bank_branch', 'Branch Name', 'Branch Name'),
        line('acc_name', 'Account Name', 'Account Holder Name'),
        line('acc_no', 'Account No.', 'Bank Account Number', { kind: 'digits' }),
        line('ifsc_code', 'IFSC Code', 'IFSC Code', { capitals: true }),
        line('swift_code', 'Swift Code', 'SWIFT Code', { capitals: true }),
      ],
    },
    {
      name: 'Branding',
      icon: imageOutline,
      title: 'BRANDING & DOCUMENT ASSETS',
      fields: [
        picture('firm_logo', 'Firm Logo', readings),
        picture('auth_sign', 'Authorized Signature', readings, 'Authorized Sign'),
        picture('print_header', 'Print Header', readings),
        picture('print_footer', 'Print Footer', readings),
      ],
    },
  ];
}
