import { isMarked, textOf } from '@/core/answers';
import type { JsonRecord } from '@/core/json';
import { openFirm } from '@/core/tax-class';
import { type Check, missing } from '@/shared/form/checks';
import type { StoredForm } from '../stored-form';

/** What the form shows before the service has answered. */
export const einvoiceCredentialDefaults = {
  gstin: '',
  user_name: '',
  user_code: '',
  gst_user_name: '',
  has_password: false,
  sandbox: false,
  platform_ready: true,
};

export type PortalEntries = typeof einvoiceCredentialDefaults;

/** As long as the service takes them. */
export const longestEntry = 100;

function tooLong(
  key: 'user_name' | 'user_code' | 'gst_user_name',
  label: string,
): Check<PortalEntries> {
  return {
    key,
    fails: (entries) => entries[key].length > longestEntry,
    message: `${label} cannot exceed ${longestEntry} characters.`,
  };
}

/** The firm's login at the portals of e-invoices, e-way bills and GST. */
export const portalForm: StoredForm<PortalEntries, JsonRecord> = {
  path: 'firm/gst-portal',
  mayBeMissing: true,
  start: (login) => ({
    // A firm that has never saved its login may have a GSTIN all the same.
    gstin: textOf(login.gstin ?? openFirm().gstin),
    user_name: textOf(login.user_name),
    user_code: '',
    gst_user_name: textOf(login.gst_user_name),
    has_password: isMarked(login.has_password),
    sandbox: isMarked(login.sandbox),
    platform_ready: isMarked(login.platform_ready ?? einvoiceCredentialDefaults.platform_ready),
  }),
  checks: [
    missing('user_name', 'API User Name is required.'),
    tooLong('user_name', 'API User Name'),
    {
      key: 'user_code',
      fails: ({ has_password, user_code }) => !has_password && user_code.trim() === '',
      message: 'API Password is required.',
    },
    tooLong('user_code', 'API Password'),
    tooLong('gst_user_name', 'GST Portal User Name'),
  ],
  body: ({ user_name, user_code, gst_user_name }) => ({
    user_name: user_name.trim(),
    user_code,
    gst_user_name: gst_user_name.trim(),
  }),
  stored: (sent) => ({
    ...sent,
    user_code: '',
    has_password: sent.has_password || sent.user_code !== '',
  }),
  readsAgain: true,
  texts: {
    alert: '',
    saved: 'GST Portal settings saved successfully!',
    failed: 'Request failed.',
  },
  notice: 2500,
  refusal: 'notice',
};
