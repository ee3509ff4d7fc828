import type { RecordId } from '../record-id';

export interface StateOption {
  id: RecordId;
  name: string;
  /** Two-digit GST state code; a state abroad has none. */
  code?: string;
}

export interface IndianState extends StateOption {
  id: number;
  code: string;
}

/** The states and union territories under the ids that the service gives them. */
export const indianStates: readonly IndianState[] = [
  { id: 4023, name: 'Andaman & Nicobar Islands', code: '35' },
  { id: 4017, name: 'Andhra Pradesh', code: '37' },
  { id: 4024, name: 'Arunachal Pradesh', code: '12' },
  { id: 4027, name: 'Assam', code: '18' },
  { id: 4037, name: 'Bihar', code: '10' },
  { id: 4031, name: 'Chandigarh', code: '04' },
  { id: 4040, name: 'Chhattisgarh', code: '22' },
  { id: 4032, name: 'Dadra & Nagar Haveli & Daman & Diu', code: '26' },
  { id: 4033, name: 'Daman & Diu', code: '25' },
  { id: 4021, name: 'Delhi', code: '07' },
  { id: 4009, name: 'Goa', code: '30' },
  { id: 4030, name: 'Gujarat', code: '24' },
  { id: 4007, name: 'Haryana', code: '06' },
  { id: 4020, name: 'Himachal Pradesh', code: '02' },
  { id: 4029, name: 'Jammu & Kashmir', code: '01' },
  { id: 4025, name: 'Jharkhand', code: '20' },
  { id: 4026, name: 'Karnataka', code: '29' },
  { id: 4028, name: 'Kerala', code: '32' },
  { id: 4852, name: 'Ladakh', code: '38' },
  { id: 4019, name: 'Lakshdweep', code: '31' },
  { id: 4039, name: 'Madhya Pradesh', code: '23' },
  { id: 4008, name: 'Maharashtra', code: '27' },
  { id: 4010, name: 'Manipur', code: '14' },
  { id: 4006, name: 'Meghalaya', code: '17' },
  { id: 4036, name: 'Mizoram', code: '15' },
  { id: 4018, name: 'Nagaland', code: '13' },
  { id: 4013, name: 'Odisha', code: '21' },
  { id: 4011, name: 'Puducherry', code: '34' },
  { id: 4015, name: 'Punjab', code: '03' },
  { id: 4014, name: 'Rajasthan', code: '08' },
  { id: 4034, name: 'Sikkim', code: '11' },
  { id: 4035, name: 'Tamil Nadu', code: '33' },
  { id: 4012, name: 'Telangana', code: '36' },
  { id: 4038, name: 'Tripura', code: '16' },
  { id: 4022, name: 'Uttar Pradesh', code: '09' },
  { id: 4016, name: 'Uttarakhand', code: '05' },
  { id: 4853, name: 'West Bengal', code: '19' },
];

export const defaultStateId = '4030';

function statesByCode(...codes: string[]): IndianState[] {
  return codes.flatMap((code) => indianStates.filter((state) => state.code === code));
}

// The states that most firms trade with come first; a GSTIN of any other has to be met as well.
const commonStates = statesByCode(
  ...['24', '27', '08', '23', '07', '09', '29', '33', '36', '37', '19', '03', '06'],
  ...['10', '32', '21', '22', '20', '30', '02', '05', '01', '18', '04', '34', '38'],
);

/** The state choices of the party form. */
export const stateOptions: readonly IndianState[] = [
  ...commonStates,
  ...indianStates.filter((state) => !commonStates.includes(state)),
];

export const supplierFormStates = stateOptions;

/** What `loadStates` offers for India while the service is silent. */
export const fallbackStates: readonly IndianState[] = statesByCode(
  ...['24', '27', '07', '29', '33', '08', '09', '23', '19', '37', '36', '03', '06'],
);

export const firmWizardStates = indianStates;

export const firmFormStates: readonly { id: number; name: string }[] = indianStates.map(
  ({ id, name }) => ({ id, name }),
);

/** In the form of the e-bill endpoints: texts, and GST codes without a leading zero. */
export const ebillStates: readonly {
  id: string;
  name: string;
  gst_statecode: string;
  country_name: string;
}[] = indianStates.map(({ id, name, code }) => ({
  id: String(id),
  name,
  gst_statecode: String(Number(code)),
  country_name: 'India',
}));
