/*
 * Draws the firm's login for the GST portal and supplies the action that tries it out. The two are
 * separate because the test button stands outside the tab: SettingsScreen calls the hook and draws
 * the button itself. Typed entries stay in the form passed in, and the test sends none of them.
 */
import { useMemo } from 'react';
import type { JsonRecord } from '@/core/json';
import { FormFields, FormSection } from '@/shared/form/FormFields';
import type { Field } from '@/shared/form/fields';
import type { StoredFormState } from '../stored-form';
import { type OnFatalError, statusOf } from './closure';
import { longestEntry, type PortalEntries, portalForm } from './gst-portal';
import styles from './settings.module.css';
import { useTrial } from './use-trial';

interface GstPortalTabProps {
  form: StoredFormState<PortalEntries, JsonRecord>;
  canWrite: boolean;
  canTest: boolean;
}

export function GstPortalTab({ form: { fields }, canWrite, canTest }: GstPortalTabProps) {
  const hasPassword = fields?.values.has_password ?? false;
  const entries = useMemo(() => entriesOf(hasPassword), [hasPassword]);
  if (!fields) return null;
  // The first two banners exclude each other through platform_ready, while the one about the GSTIN
  // can stand beside either of them.
  const { gstin, sandbox, platform_ready } = fields.values;
  return (
    <>
      {!platform_ready && (
        <p className={styles.banner} data-tone="warning">
          E-Invoice and E-Way Bill are not switched on yet. You can save your login now; it is used
          once they are on.
        </p>
      )}
      {platform_ready && sandbox && (
        <p className={styles.banner}>
          Running in test (sandbox) mode: the common test login is used. Your own login below is
          used once live mode is on.
        </p>
      )}
      {!gstin && (
        <p className={styles.banner} data-tone="warning">
          This firm has no GSTIN. Add it in Firm Info first.
        </p>
      )}
      <FormSection title="GST PORTAL CREDENTIALS">
        <FormFields {...fields} fields={entries} disabled={!canWrite} />
      </FormSection>
      {canTest && (
        <p className={styles.note}>
          Note: Test Connection uses the saved settings on the server — save first.
        </p>
      )}
    </>
  );
}

/**
 * With a stored password the field is not required and its placeholder tells that a blank keeps
 * it; without one it has to be filled in.
 */
function entriesOf(hasPassword: boolean): readonly Field<PortalEntries>[] {
  // Shared by the three fields that can be typed in; the GSTIN is read-only and goes without. The
  // password field overrides autoComplete after the spread.
  const typed = { maxLength: longestEntry, autoComplete: 'off', width: 'half' } as const;
  return [
    { kind: 'text', key: 'gstin', label: 'GSTIN', readOnly: true, placeholder: '-', width: 'half' },
    {
      ...typed,
      kind: 'text',
      key: 'user_name',
      label: 'API User Name',
      required: true,
      placeholder: 'Enter API User Name',
    },
    {
      ...typed,
      kind: 'password',
      key: 'user_code',
      label: 'API Password',
      required: !hasPassword,
      placeholder: hasPassword ? 'Saved - leave blank to keep' : 'Enter password',
      autoComplete: 'new-password',
    },
    {
      ...typed,
      kind: 'text',
      key: 'gst_user_name',
      label: 'GST Portal User Name',
      placeholder: 'Optional (blank = API User Name)',
      hint: 'Used for GSTR-2B download; leave blank to use API User Name.',
    },
  ];
}

/** Has the service sign in at the portal. */
export function useConnectionTest(onFatalError: OnFatalError) {
  const { isTrying, attempt } = useTrial(portalForm.path, (failure) => {
    // Here the portal refuses the firm's login, not the service its user.
    const isRefused = statusOf(failure) === 403;
    // For a 403 the answer is false and onFatalError is not called at all, so a refused login does
    // not reach the tab's closure. For any other failure the answer is that of onFatalError.
    return !isRefused && onFatalError(failure, 'Service unavailable due to maintenance.');
  });
  // The body is empty, as the service tests the login it has stored. SettingsScreen therefore
  // disables the button while the portal form has unsaved changes.
  const test = () =>
    attempt({
      body: {},
      passed: {
        title: 'Connection Successful',
        message: 'GST Portal connection verified successfully.',
      },
      failed: {
        title: 'Connection Failed',
        message: 'Could not connect to the GST Portal with saved credentials.',
      },
    });
  return { isTesting: isTrying, test };
}
