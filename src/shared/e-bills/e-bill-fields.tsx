/*
 * Lays out the two sheets, one for an e-way bill and one for an e-invoice, as titled sections of
 * field descriptions. What is the same at any moment stands in constants, while ewayBillSections
 * and eInvoiceSections add the parts that depend on the EBillLists they are given. They keep
 * nothing between calls, so a change in those lists shows only after another call. Both sheets use
 * the same keys for what they share, so a value entered in one has the same name in the other.
 */
import type { Field, Option } from '../form/fields';
import { DistanceInput } from './DistanceInput';
import {
  documentTypes,
  eInvoiceDocumentTypes,
  eInvoiceTransactionTypes,
  ewayTransactionTypes,
  includeEwayBill,
  subSupplyTypes,
  supplyTypes,
  transportModes,
  vehicleTypes,
} from './e-bill-codes';
import type { EBillValues, Side } from './e-bill-entries';

type EBillField = Field<EBillValues>;

export interface EBillSection {
  title: string;
  fields: readonly EBillField[];
  /** Stands beside the other addresses. */
  isAddress?: boolean;
}

/** What the fields of the moment depend on. */
export interface EBillLists {
  countries: readonly Option[];
  /**
   * Asked with the country that an address holds, so that the addresses of one sheet can offer
   * different states.
   */
  statesOf: (country: string) => readonly Option[];
  /** Goods that no transporter takes need a vehicle. */
  needsVehicle: boolean;
  /** The e-invoice is to bring its e-way bill along. */
  bringsEwayBill: boolean;
}

/**
 * Optional as it stands: setup spreads it with `required: true`, while the e-invoice takes it as
 * it is.
 */
const transportMode: EBillField = {
  kind: 'choice',
  key: 'trans_mode',
  label: 'Transport Mode',
  options: transportModes,
};

/**
 * Shared by both sheets. The e-way bill sets `required` from needsVehicle; the e-invoice leaves
 * the number optional.
 */
const vehicleNumber: EBillField = {
  kind: 'text',
  key: 'vehicle_no',
  label: 'Vehicle No',
  placeholder: 'e.g. GJ01AB1234',
  maxLength: 15,
  capitals: true,
};

/**
 * Required on the e-way bill alone, where ewayBillSections adds the flag to a copy.
 */
const distance: EBillField = {
  kind: 'custom',
  key: 'trans_distance',
  label: 'Distance (Km)',
  render: (props) => <DistanceInput {...props} />,
};

/**
 * transaction_type here is the numbered code of an e-way bill, not the type_of_transaction that
 * the e-invoice offers under the same label.
 */
const setup: EBillSection = {
  title: 'Document & Transport Setup',
  fields: [
    {
      kind: 'choice',
      key: 'document_type',
      label: 'Document Type',
      options: documentTypes,
      required: true,
    },
    {
      kind: 'choice',
      key: 'supply_type',
      label: 'Supply Type',
      options: supplyTypes,
      required: true,
    },
    {
      kind: 'choice',
      key: 'sub_supply_type',
      label: 'Sub Supply Type',
      options: subSupplyTypes,
      required: true,
    },
    { ...transportMode, required: true },
    { kind: 'choice', key: 'vehicle_type', label: 'Vehicle Type', options: vehicleTypes },
    {
      kind: 'choice',
      key: 'transaction_type',
      label: 'Transaction Type',
      options: ewayTransactionTypes,
    },
  ],
};

/**
 * The choice of ewb_status does not itself show or hide anything: whoever builds the lists has to
 * turn it into bringsEwayBill.
 */
const parameters: EBillSection = {
  title: 'E-Invoice Parameters',
  fields: [
    {
      kind: 'choice',
      key: 'document_type',
      label: 'Document Type',
      // An e-way bill knows further types, which cannot be chosen here.
      placeholder: 'Select Document Type',
      options: eInvoiceDocumentTypes,
      required: true,
    },
    {
      kind: 'choice',
      key: 'type_of_transaction',
      label: 'Transaction Type',
      options: eInvoiceTransactionTypes,
      required: true,
    },
    {
      kind: 'choice',
      key: 'ewb_status',
      label: 'Include E-Way Bill',
      options: includeEwayBill,
    },
  ],
};

/**
 * Shown for the e-way bill only. A GSTIN has 15 characters, hence the length.
 */
const transporter: readonly EBillField[] = [
  {
    kind: 'text',
    key: 'transport_name',
    label: 'Transporter Name',
    placeholder: 'Transporter Name',
  },
  {
    kind: 'text',
    key: 'transport_id',
    label: 'Transporter ID / GSTIN',
    placeholder: 'Transporter GSTIN',
    maxLength: 15,
    capitals: true,
  },
];

const transportDocument: readonly EBillField[] = [
  {
    kind: 'text',
    key: 'transport_doc_no',
    label: 'Transport Doc. No',
    placeholder: 'Doc No / RR / LR',
    maxLength: 16,
  },
  { kind: 'date', key: 'transport_doc_date', label: 'Transport Doc. Date' },
];

/**
 * Keyed by Side, so that a further side does not compile until it has its words. `name` goes into
 * labels and the address placeholder, `place` only into the placeholder of the town.
 */
const sideWords: Record<Side, { name: string; place: string }> = {
  from: { name: 'Dispatch', place: 'Place / City' },
  billing: { name: 'Billing', place: 'Billing City / Place' },
  ship: { name: 'Shipping', place: 'Destination City / Place' },
};

/**
 * The side becomes the start of each key: 'ship' gives ship_state, ship_village_name, ship_pincode
 * and ship_address, which must match the names in EBillEntries.
 */
function addressOf(side: Side, { statesOf }: EBillLists): readonly EBillField[] {
  const { name, place } = sideWords[side];
  return [
    {
      kind: 'choice',
      key: `${side}_state`,
      label: `${name} State`,
      placeholder: 'Select State',
      // A function rather than a list, since the country may change while the sheet is open. It
      // also works where no country field is shown, because the entries hold a country for each
      // side.
      options: (values) => statesOf(values[`${side}_country`]),
      required: true,
    },
    {
      kind: 'text',
      key: `${side}_village_name`,
      label: 'Place / City',
      placeholder: place,
      required: true,
    },
    {
      kind: 'digits',
      key: `${side}_pincode`,
      label: 'Pincode',
      placeholder: '6 Digit Pincode',
      maxLength: 6,
      required: true,
    },
    {
      kind: 'long-text',
      key: `${side}_address`,
      label: 'Address',
      placeholder: `Full ${name} Address`,
      maxLength: 120,
      required: true,
      width: 'full',
    },
  ];
}

/**
 * The country comes before the state, whose options depend on it.
 */
function addressAbroadOf(side: Side, lists: EBillLists): readonly EBillField[] {
  return [
    {
      kind: 'choice',
      key: `${side}_country`,
      label: `${sideWords[side].name} Country`,
      placeholder: 'Select Country',
      options: lists.countries,
      required: true,
    },
    ...addressOf(side, lists),
  ];
}

/**
 * Has no section for the billing address, which this request does not send either. Countries
 * cannot be changed here, so the states offered are those of the country already in the entries.
 */
export function ewayBillSections(lists: EBillLists): readonly EBillSection[] {
  return [
    setup,
    {
      title: 'Transporter & Vehicle',
      fields: [
        ...transporter,
        { ...vehicleNumber, required: lists.needsVehicle },
        ...transportDocument,
        { ...distance, required: true },
      ],
    },
    { title: 'Dispatch Details (From)', fields: addressOf('from', lists), isAddress: true },
    { title: 'Shipping Details (To)', fields: addressOf('ship', lists), isAddress: true },
  ];
}

/**
 * The fields are used without `required`, so all three may stay empty on an e-invoice.
 */
const transport: EBillSection = {
  title: 'Transport Details (For E-Way Bill)',
  fields: [transportMode, vehicleNumber, distance],
};

/**
 * Gives five sections with the e-way bill and four without it. Leaving out the transport section
 * removes no values: the entries keep them, and they are still sent.
 */
export function eInvoiceSections(lists: EBillLists): readonly EBillSection[] {
  return [
    parameters,
    ...(lists.bringsEwayBill ? [transport] : []),
    {
      title: 'Dispatch Details (From Seller)',
      fields: addressAbroadOf('from', lists),
      isAddress: true,
    },
    {
      title: 'Party Billing Details (Bill To)',
      fields: addressAbroadOf('billing', lists),
      isAddress: true,
    },
    {
      title: 'Party Shipping Details (Ship To)',
      fields: addressAbroadOf('ship', lists),
      isAddress: true,
    },
  ];
}
