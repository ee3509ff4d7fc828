import { firmWizardStates } from '@/core/lookups/states';
import type { Field } from '@/shared/form/fields';
import type { AddFirmDraft } from './draft';
import { FirmCodeInput } from './FirmCodeInput';
import { GstinInput } from './GstinInput';
import { PictureInput } from './PictureInput';

/** A field of the wizard, and what becomes of it in the record that is sent. */
export type FirmField = Field<AddFirmDraft> & {
  sentAs?: string;
  capitals?: boolean;
  /** The value is an id, sent as a number; this one where nothing is chosen. */
  idWhenEmpty?: number;
};

export interface FirmSection {
  title: string;
  fields: readonly FirmField[];
}

const indiaId = 101;
const gujaratId = 4030;

const states = firmWizardStates.map(({ id, name }) => ({ value: String(id), label: name }));

const isElsewhere = ({ sameDelivery }: AddFirmDraft) => !sameDelivery;

function OnlyIndia({ id }: { id: string }) {
  return <input id={id} className="nv-input" value="India" disabled />;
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
      sentAs: 'tin_no',
      capitals: true,
      render: (props) => <GstinInput {...props} />,
    },
  ],
};

export const basicDetails: FirmSection = {
  title: 'Basic Details',
  fields: [
    {
      key: 'firmName',
      kind: 'text',
      label: 'Firm Name',
      required: true,
      placeholder: 'e.g. ABC Trading Co',
      sentAs: 'firm_name',
    },
    {
      key: 'firmCode',
      kind: 'custom',
      label: 'Firm Code',
      required: true,
      sentAs: 'firm_code',
      capitals: true,
      render: (props) => <FirmCodeInput {...props} />,
    },
    {
      key: 'contactPerson',
      kind: 'text',
      label: 'Contact Person',
      required: true,
      placeholder: 'Person name',
      sentAs: 'contact_person',
    },
    {
      key: 'mobileNo',
      kind: 'tel',
      label: 'Mobile No.',
      required: true,
      placeholder: '10-digit mobile',
      sentAs: 'mobile_no',
    },
    {
      key: 'firmEmail',
      kind: 'email',
      label: 'Email ID',
      placeholder: 'accounts@example.com',
      sentAs: 'firm_email',
    },
    {
      key: 'firmWebsite',
      kind: 'text',
      label: 'Website',
      placeholder: 'www.example.com',
      sentAs: 'firm_website',
    },
    {
      key: 'fyStartDate',
      kind: 'date',
      label: 'Books Start',
      required: true,
      sentAs: 'fy_start_date',
    },
  ],
};

export const registeredAddress: FirmSection = {
  title: 'Registered Address',
  fields: [
    {
      key: 'countryId',
      kind: 'custom',
      label: 'Country',
      required: true,
      sentAs: 'country_id',
      idWhenEmpty: indiaId,
      render: OnlyIndia,
    },
    {
      key: 'stateId',
      kind: 'choice',
      label: 'State',
      required: true,
      placeholder: 'Select State',
      options: states,
      sentAs: 'state_id',
      idWhenEmpty: gujaratId,
    },
    {
      key: 'districtName',
      kind: 'text',
      label: 'District',
      placeholder: 'District',
      sentAs: 'district_name',
    },
    {
      key: 'villageName',
      kind: 'text',
      label: 'City / Village',
      placeholder: 'City or Village',
      sentAs: 'village_name',
    },
    {
      key: 'pincode',
      kind: 'text',
      label: 'Pincode',
      placeholder: 'Pincode',
      sentAs: 'pincode',
    },
    {
      key: 'address',
      kind: 'long-text',
      label: 'Address',
      placeholder: 'Building, street, area',
      width: 'full',
      sentAs: 'address',
    },
  ],
};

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
      sentAs: 'pan_no',
    },
    {
      key: 'regNo',
      kind: 'text',
      label: 'Reg. No.',
      placeholder: 'Registration number',
      sentAs: 'reg_no',
    },
    {
      key: 'cinNo',
      kind: 'text',
      label: 'CIN No.',
      placeholder: 'CIN number',
      capitals: true,
      sentAs: 'cin_no',
    },
    {
      key: 'licNo',
      kind: 'text',
      label: 'Licence No.',
      placeholder: 'Licence number',
      sentAs: 'lic_no',
    },
  ],
};

export const bankDetails: FirmSection = {
  title: 'Bank Details',
  fields: [
    {
      key: 'bankName',
      kind: 'text',
      label: 'Bank Name',
      placeholder: 'Bank name',
      sentAs: 'bank_name',
    },
    {
      key: 'bankBranch',
      kind: 'text',
      label: 'Branch',
      placeholder: 'Branch name',
      sentAs: 'bank_branch',
    },
    {
      key: 'accName',
      kind: 'text',
      label: 'Account Name',
      placeholder: 'Account holder name',
      sentAs: 'acc_name',
    },
    {
      key: 'accNo',
      kind: 'text',
      label: 'Account No.',
      placeholder: 'Account number',
      sentAs: 'acc_no',
    },
    {
      key: 'ifscCode',
      kind: 'text',
      label: 'IFSC Code',
      placeholder: 'e.g. SBIN0001234',
      capitals: true,
      sentAs: 'ifsc_code',
    },
    {
      key: 'swiftCode',
      kind: 'text',
      label: 'SWIFT Code',
      placeholder: 'SWIFT code',
      capitals: true,
      sentAs: 'swift_code',
    },
  ],
};

export const deliveryAddress: FirmSection = {
  title: 'Delivery Address',
  fields: [
    { key: 'sameDelivery', kind: 'tick', label: 'Same as Business', width: 'full' },
    {
      key: 'deliveryCountryId',
      kind: 'custom',
      label: 'Delivery Country',
      shownWhen: isElsewhere,
      sentAs: 'delivery_country_id',
      idWhenEmpty: indiaId,
      render: OnlyIndia,
    },
    {
      key: 'deliveryStateId',
      kind: 'choice',
      label: 'Delivery State',
      placeholder: 'Select State',
      options: states,
      shownWhen: isElsewhere,
      sentAs: 'delivery_state_id',
      idWhenEmpty: gujaratId,
    },
    {
      key: 'deliveryDistrictName',
      kind: 'text',
      label: 'District',
      placeholder: 'District',
      shownWhen: isElsewhere,
      sentAs: 'delivery_district_name',
    },
    {
      key: 'deliveryVillageName',
      kind: 'text',
      label: 'City / Village',
      placeholder: 'City or Village',
      shownWhen: isElsewhere,
      sentAs: 'delivery_village_name',
    },
    {
      key: 'deliveryPincode',
      kind: 'text',
      label: 'Pincode',
      placeholder: 'Pincode',
      shownWhen: isElsewhere,
      sentAs: 'delivery_pincode',
    },
    {
      key: 'deliveryAddress',
      kind: 'long-text',
      label: 'Delivery Address',
      placeholder: 'Dispatched from address',
      width: 'full',
      shownWhen: isElsewhere,
      sentAs: 'delivery_address',
    },
  ],
};

export const branding: FirmSection = {
  title: 'Branding & Print',
  fields: [
    {
      key: 'firmSlogan',
      kind: 'text',
      label: 'Slogan',
      placeholder: 'e.g. Quality you can trust',
      sentAs: 'firm_slogan',
    },
    {
      key: 'firmLogo',
      kind: 'custom',
      label: 'Firm Logo',
      sentAs: 'firm_logo',
      render: ({ id, values, change }) => (
        <PictureInput
          id={id}
          value={values.firmLogo}
          change={(picture) => change('firmLogo', picture)}
        />
      ),
    },
    {
      key: 'authSign',
      kind: 'custom',
      label: 'Signature',
      sentAs: 'auth_sign',
      render: ({ id, values, change }) => (
        <PictureInput
          id={id}
          value={values.authSign}
          change={(picture) => change('authSign', picture)}
        />
      ),
    },
  ],
};

export const sectionsOfStep: Record<2 | 3, readonly FirmSection[]> = {
  2: [basicDetails, registeredAddress],
  3: [registrationNumbers, bankDetails, deliveryAddress, branding],
};
