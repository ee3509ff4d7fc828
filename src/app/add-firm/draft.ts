import { today, yearStartOf } from '@/core/dates';
import { isRecord } from '@/core/json';
import { defaultCountryId } from '@/core/lookups/countries';
import { defaultStateId } from '@/core/lookups/states';

export type Step = 1 | 2 | 3 | 4;

/** Everything that the user has entered so far, and where in the wizard that was. */
export interface AddFirmDraft {
  currentStep: Step;
  hasGstin: boolean;
  tinNo: string;
  /** What the service said of the GSTIN. */
  gstinStatusMsg: string;
  lastFetchedGstin: string;
  /** What the service told of a GSTIN, under `tinNo`, and the form took over. */
  fetched: Partial<AddFirmDraft>;
  firmName: string;
  firmCode: string;
  /** The user typed the code, so the name no longer makes it. */
  isFirmCodeManual: boolean;
  contactPerson: string;
  mobileNo: string;
  firmEmail: string;
  firmWebsite: string;
  fyStartDate: string;
  countryId: string;
  stateId: string;
  districtName: string;
  villageName: string;
  pincode: string;
  address: string;
  panNo: string;
  regNo: string;
  cinNo: string;
  licNo: string;
  bankName: string;
  bankBranch: string;
  accName: string;
  accNo: string;
  ifscCode: string;
  swiftCode: string;
  sameDelivery: boolean;
  deliveryCountryId: string;
  deliveryStateId: string;
  deliveryDistrictName: string;
  deliveryVillageName: string;
  deliveryPincode: string;
  deliveryAddress: string;
  firmSlogan: string;
  /** Pictures are data URLs. */
  firmLogo: string;
  authSign: string;
  printHeader: string;
  printFooter: string;
}

export function emptyDraft(): AddFirmDraft {
  return {
    currentStep: 1,
    hasGstin: true,
    tinNo: '',
    gstinStatusMsg: '',
    lastFetchedGstin: '',
    fetched: {},
    firmName: '',
    firmCode: '',
    isFirmCodeManual: false,
    contactPerson: '',
    mobileNo: '',
    firmEmail: '',
    firmWebsite: '',
    fyStartDate: yearStartOf(today()),
    countryId: defaultCountryId,
    stateId: defaultStateId,
    districtName: '',
    villageName: '',
    pincode: '',
    address: '',
    panNo: '',
    regNo: '',
    cinNo: '',
    licNo: '',
    bankName: '',
    bankBranch: '',
    accName: '',
    accNo: '',
    ifscCode: '',
    swiftCode: '',
    sameDelivery: true,
    deliveryCountryId: defaultCountryId,
    deliveryStateId: defaultStateId,
    deliveryDistrictName: '',
    deliveryVillageName: '',
    deliveryPincode: '',
    deliveryAddress: '',
    firmSlogan: '',
    firmLogo: '',
    authSign: '',
    printHeader: '',
    printFooter: '',
  };
}

/** A stored draft may come from another version: what does not fit stays as in a new one. */
export function restoredDraft(stored: unknown): AddFirmDraft {
  const draft = emptyDraft();
  if (!isRecord(stored)) return draft;
  const fitting = Object.entries(draft)
    .map(([key, initial]) => [key, stored[key], typeof initial] as const)
    .filter(
      ([key, value, type]) => typeof value === type && (key !== 'currentStep' || isStep(value)),
    )
    .map(([key, value]) => [key, value]);
  return { ...draft, ...Object.fromEntries(fitting) };
}

function isStep(value: unknown): boolean {
  return [1, 2, 3, 4].includes(value as number);
}
