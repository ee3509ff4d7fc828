/*
 * Describes the wizard's inputs as data. Each field names a key of the draft, a kind and a label;
 * where a plain kind is not enough, render supplies a component that works on the draft's values.
 * Sections group the fields, and sectionsOfStep assigns them to steps 2 and 3, while the GSTIN
 * section is exported by itself.
 */
import { defaultCountryId } from '@/core/lookups/countries';
import { defaultStateId, firmWizardStates } from '@/core/lookups/states';
import type { Field } from '@/shared/form/fields';
import type { AddFirmDraft } from './draft';
import { FirmCodeInput } from './FirmCodeInput';
import { GstinInput } from './GstinInput';
import { PictureInput } from './PictureInput';

/** A field of the wizard. The service knows it by the same name in its own spelling: `firm_name`. */
export type FirmField = Field<AddFirmDraft> & {
  capitals?: boolean;
  /** The value is an id, sent as a number; this one where nothing is chosen. */
  idWhenEmpty?: number;
};

export interface FirmSection {
  title: string;
  fields: readonly FirmField[];
}

/**
 * Shared by the business and the delivery state. Ids become text to match the draft, where stateId
 * and deliveryStateId are strings.
 */
const states = firmWizardStates.map(({ id, name }) => ({ value: String(id), label: name }));

/**
 * Unticking 'Same as Business' brings the delivery fields out. Ticking it again changes only
 * sameDelivery, so what was typed in them stays in the draft.
 */
const isElsewhere = ({ sameDelivery }: AddFirmDraft) => !sameDelivery;

/**
 * Takes no change handler, so showing this input does not alter the country id in the draft.
 */
function OnlyIndia({ id }: { id: string }) {
  return <input id={id} className="nv-input" value="India" disabled />;
}

/**
 * One key serves for reading and writing, so logo and signature cannot get mixed up. Its narrow
 * type also keeps values[key] a string, as PictureInput needs.
 */
function picture(key: 'firmLogo' | 'authSign', label: string): FirmField {
  return {
    key,
    kind: 'custom',
    label,
    render: ({ id, values, change }) => (
      <PictureInput id={id} value={values[key]} change={(chosen) => change(key, chosen)} />
    ),
  };
}

export const gstIdentification: FirmSection = {
  title: 'GST Identification',
  fields: [
    {
      key: 'tinNo',
      kind: 'custom',
      label: 'GSTIN',
      required: true,
      width: 'half',
      capitals: true,
      render: (props) => <GstinInput {...props} />,
    },
  ],
};

/**
 * The required marks here and the list in business-checks are separate, and the wizard's next step
 * is held back by the latter. A field that becomes required, or stops being so, has to change in
 * both.
 */
export const basicDetails: FirmSection = {
  title: 'Basic Details',
  fields: [
    {
      key: 'firmName',
      kind: 'text',
      label: 'Firm Name',
      required: true,
      placeholder: 'e.g. ABC Trading Co',
    },
    {
      key: 'firmCode',
      kind: 'custom',
      label: 'Firm Code',
      required: true,
      capitals: true,
      render: (props) => <FirmCodeInput {...props} />,
    },
    {
      key: 'contactPerson',
      kind: 'text',
      label: 'Contact Person',
      required: true,
      placeholder: 'Person name',
    },
    {
      key: 'mobileNo',
      kind: 'tel',
      label: 'Mobile No.',
      required: true,
      placeholder: '10-digit mobile',
    },
    { key: 'firmEmail', kind: 'email', label: 'Email ID', placeholder: 'accounts@example.com' },
    { key: 'firmWebsite', kind: 'text', label: 'Website', placeholder: 'www.example.com' },
    { key: 'fyStartDate', kind: 'date', label: 'Books Start', required: true },
  ],
};

/**
 * The state is among the business checks, the country is not, as its input is disabled. The
 * default ids are text in the draft's terms, so idWhenEmpty converts them to numbers.
 */
export const registeredAddress: FirmSection = {
  title: 'Registered Address',
  fields: [
    {
      key: 'countryId',
      kind: 'custom',
      label: 'Country',
      required: true,
      idWhenEmpty: Number(defaultCountryId),
      render: OnlyIndia,
    },
    {
      key: 'stateId',
      kind: 'choice',
      label: 'State',
      required: true,
      placeholder: 'Select State',
      options: states,
      idWhenEmpty: Number(defaultStateId),
    },
    { key: 'districtName', kind: 'text', label: 'District', placeholder: 'District' },
    { key: 'villageName', kind: 'text', label: 'City / Village', placeholder: 'City or Village' },
    { key: 'pincode', kind: 'digits', label: 'Pincode', placeholder: 'Pincode' },
    {
      key: 'address',
      kind: 'long-text',
      label: 'Address',
      placeholder: 'Building, street, area',
      width: 'full',
    },
  ],
};

/**
 * Nothing here holds the user back on step 3. The PAN may be filled in already, because a valid
 * GSTIN contains it: 27ABCDE1234F1Z5 gives ABCDE1234F.
 */
export const registrationNumbers: FirmSection = {
  title: 'Registration Numbers (Optional)',
  fields: [
    {
      key: 'panNo',
      kind: 'text',
      label: 'PAN No.',
      placeholder: 'ABCDE1234F',
      maxLength: 10,
      capitals: true,
    },
    { key: 'regNo', kind: 'text', label: 'Reg. No.', placeholder: 'Registration number' },
    { key: 'cinNo', kind: 'text', label: 'CIN No.', placeholder: 'CIN number', capitals: true },
    { key: 'licNo', kind: 'text', label: 'Licence No.', placeholder: 'Licence number' },
  ],
};

/**
 * The bank name decides what the review shows: without it the account number is left out there
 * too.
 */
export const bankDetails: FirmSection = {
  title: 'Bank Details',
  fields: [
    { key: 'bankName', kind: 'text', label: 'Bank Name', placeholder: 'Bank name' },
    { key: 'bankBranch', kind: 'text', label: 'Branch', placeholder: 'Branch name' },
    { key: 'accName', kind: 'text', label: 'Account Name', placeholder: 'Account holder name' },
    { key: 'accNo', kind: 'text', label: 'Account No.', placeholder: 'Account number' },
    {
      key: 'ifscCode',
      kind: 'text',
      label: 'IFSC Code',
      placeholder: 'e.g. SBIN0001234',
      capitals: true,
    },
    {
      key: 'swiftCode',
      kind: 'text',
      label: 'SWIFT Code',
      placeholder: 'SWIFT code',
      capitals: true,
    },
  ],
};

/**
 * A new draft has the tick set, so this section starts with the tick alone. The other fields each
 * carry the same shownWhen; a delivery field added without it would show even while the business
 * address is used.
 */
export const deliveryAddress: FirmSection = {
  title: 'Delivery Address',
  fields: [
    { key: 'sameDelivery', kind: 'tick', label: 'Same as Business', width: 'full' },
    {
      key: 'deliveryCountryId',
      kind: 'custom',
      label: 'Delivery Country',
      shownWhen: isElsewhere,
      idWhenEmpty: Number(defaultCountryId),
      render: OnlyIndia,
    },
    {
      key: 'deliveryStateId',
      kind: 'choice',
      label: 'Delivery State',
      placeholder: 'Select State',
      options: states,
      shownWhen: isElsewhere,
      idWhenEmpty: Number(defaultStateId),
    },
    {
      key: 'deliveryDistrictName',
      kind: 'text',
      label: 'District',
      placeholder: 'District',
      shownWhen: isElsewhere,
    },
    {
      key: 'deliveryVillageName',
      kind: 'text',
      label: 'City / Village',
      placeholder: 'City or Village',
      shownWhen: isElsewhere,
    },
    {
      key: 'deliveryPincode',
      kind: 'digits',
      label: 'Pincode',
      placeholder: 'Pincode',
      shownWhen: isElsewhere,
    },
    {
      key: 'deliveryAddress',
      kind: 'long-text',
      label: 'Delivery Address',
      placeholder: 'Dispatched from address',
      width: 'full',
      shownWhen: isElsewhere,
    },
  ],
};

/**
 * Both pictures live in the draft as data URLs. They are what writeDraft gives up when the draft
 * is too large to store, so they can be gone after reopening while the slogan is still there.
 */
export const branding: FirmSection = {
  title: 'Branding & Print',
  fields: [
    { key: 'firmSlogan', kind: 'text', label: 'Slogan', placeholder: 'e.g. Quality you can trust' },
    picture('firmLogo', 'Firm Logo'),
    picture('authSign', 'Signature'),
  ],
};

/**
 * Steps 1 and 4 have no entry, and the key type rejects them. The wizard leads the user to
 * firmName on entering step 2 and to panNo on step 3, so these should stay the first fields of
 * their steps.
 */
export const sectionsOfStep: Record<2 | 3, readonly FirmSection[]> = {
  2: [basicDetails, registeredAddress],
  3: [registrationNumbers, bankDetails, deliveryAddress, branding],
};
