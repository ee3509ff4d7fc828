import type { RegistrationRequest } from '@/core/api-types';
import { phoneDigits } from '@/core/typed-text';
import { type Check, missing } from '@/shared/form/checks';
import { blankAround, tooWeak } from './new-password';

/** What somebody tells to get an account. */
export interface Registration {
  fullName: string;
  /** The WhatsApp number, without country code; it becomes the user code. */
  mobile: string;
  password: string;
  isAccountant: boolean;
  membershipNo: string;
  hasDealerCode: boolean;
  dealerCode: string;
  whatsappOptIn: boolean;
}

export const emptyRegistration: Registration = {
  fullName: '',
  mobile: '',
  password: '',
  isAccountant: false,
  membershipNo: '',
  hasDealerCode: false,
  dealerCode: '',
  whatsappOptIn: true,
};

/**
 * Without the country code, and without the zero with which some write a mobile number. Typed digit by digit, the
 * code can be told from the number only at the end: cut before, it would make a stranger's number.
 */
export function mobileIn(text: string): string {
  const digits = phoneDigits(text).replace(/^0(?=[1-9]\d{9}$)/, '');
  return /^(?:(?:00)?91)?\d{0,10}/.exec(digits)?.[0] ?? '';
}

export const registrationChecks: readonly Check<Registration>[] = [
  missing('fullName', 'Please enter your full name.'),
  {
    fails: ({ mobile }) => !/^\d{10}$/.test(mobile),
    message: 'Please enter a valid 10 digit WhatsApp mobile number.',
  },
  tooWeak(
    'password',
    'Password must be at least 6 characters and include both letters and numbers.',
  ),
  blankAround('password'),
  {
    fails: ({ isAccountant, membershipNo }) => isAccountant && !/^\d{6}$/.test(membershipNo),
    message: 'Please enter a valid 6 digit ICAI Membership No.',
  },
  {
    fails: ({ hasDealerCode, dealerCode }) => hasDealerCode && !dealerCode.trim(),
    message: 'Please enter your referral / dealer code.',
  },
];

function accountOf(registration: Registration) {
  const { isAccountant, membershipNo, hasDealerCode, dealerCode } = registration;
  return {
    client_name: registration.fullName.trim(),
    client_mobile_no: registration.mobile,
    password: registration.password,
    is_ca: isAccountant,
    ca_membership_no: (isAccountant && membershipNo) || null,
    has_ref_code: hasDealerCode,
    ref_code: (hasDealerCode && dealerCode.trim()) || null,
  };
}

/** Asks for the one-time code. */
export function codeRequest(registration: Registration): RegistrationRequest {
  return { ...accountOf(registration), client_email: null };
}

/** Opens the account. The consent goes with this request alone: before it, there is no account. */
export function accountRequest(registration: Registration, otp: string): RegistrationRequest {
  return {
    ...accountOf(registration),
    otp,
    whatsapp_opt_in: registration.whatsappOptIn,
  };
}
