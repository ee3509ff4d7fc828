/*
 * Chooses by right between the full settings and the WhatsApp page alone, and runs the tabs of the
 * former. The forms are held in FirmSettings and not in the tabs, so they outlive a change of tab,
 * and the shared Save button acts on the form of the open one. Failures go to one of two closures:
 * the general one replaces the whole page, the portal's only its own tab.
 */
import { IonSpinner } from '@ionic/react';
import { useState } from 'react';
import { useLocation } from 'react-router';
import { useApp } from '@/core/app-context';
import { FailedRead } from '@/shared/FailedRead';
import { notify } from '@/shared/feedback';
import { mayDiscard } from '@/shared/form/leaving';
import { invalidate } from '@/shared/remembered';
import { InsteadOfRows } from '@/shared/report/InsteadOfRows';
import { useStoredForm } from '../stored-form';
import { useClosure } from './closure';
import { EmailSettingsPanel } from './EmailSettingsPanel';
import { mailForm } from './email';
import { GeneralTab, useGeneralSettings } from './GeneralTab';
import { GstPortalTab, useConnectionTest } from './GstPortalTab';
import { portalForm } from './gst-portal';
import { mailLog, whatsappLog } from './message-logs';
import { SettingsFrame } from './SettingsFrame';
import styles from './settings.module.css';
import { WhatsAppPanel, whatsappPath } from './WhatsAppPanel';

const rightsKey = 'firmSettings';

/** Everybody may look up what was sent by WhatsApp; all else needs its right. */
export default function SettingsScreen() {
  const { permissions, permissionsFailed, hasPermission } = useApp();
  // Rights that are not known yet are no refusal.
  if (!permissions && !permissionsFailed) return <Loading />;
  // Also reached when reading the rights has failed; hasPermission then decides.
  return hasPermission(rightsKey) ? <FirmSettings /> : <WhatsappAlone />;
}

/**
 * Covers the panel and its log alike, for the page that shows WhatsApp alone as well as for the
 * tab.
 */
const refreshWhatsapp = () => invalidate(whatsappPath, whatsappLog.path);

function WhatsappAlone() {
  const { closure, onFatalError } = useClosure();
  return (
    <SettingsFrame title="WhatsApp Settings" closure={closure} refresh={refreshWhatsapp}>
      <WhatsAppPanel onFatalError={onFatalError} />
    </SettingsFrame>
  );
}

const tabs = [
  { name: 'general', label: 'General' },
  { name: 'gst', label: 'GST Portal' },
  { name: 'email', label: 'Email' },
  { name: 'whatsapp', label: 'WhatsApp' },
] as const;

/**
 * Drawn from the table, so a tab added there is a type error in the look-ups by tab below until
 * they know it too.
 */
type TabName = (typeof tabs)[number]['name'];

/** The open tab: the one of the address, also of a link that is followed later on. */
function useTab(): [TabName, (tab: TabName) => void] {
  const address = useLocation();
  const [open, setOpen] = useState<{ tab: TabName; address?: typeof address }>({ tab: 'general' });
  // Set while rendering and not in an effect, so React renders again before the old tab is seen.
  // Storing the address ends the loop. The comparison is by object, so following the same link a
  // second time counts as new.
  if (open.address !== address) {
    const asked = new URLSearchParams(address.search).get('tab');
    // With ?tab=gst the GST tab opens; a missing or unknown name leaves the open tab as it is.
    const tab = tabs.find(({ name }) => name === asked)?.name ?? open.tab;
    setOpen({ tab, address });
  }
  // Stores the current address along with the choice, so the check above takes it as dealt with
  // and does not switch back. The address itself is not changed.
  return [open.tab, (tab) => setOpen({ tab, address })];
}

function FirmSettings() {
  const { hasPermission } = useApp();
  const canWrite = hasPermission(rightsKey, 'write');
  const canModify = hasPermission(rightsKey, 'modify');
  const [tab, setTab] = useTab();
  const { closure, onFatalError } = useClosure();
  // Separate from the closure above, so that a failure of the portal form or of the connection
  // test leaves the other tabs usable.
  const ofPortal = useClosure();
  const [isRefreshing, setRefreshing] = useState(false);

  const general = useGeneralSettings(onFatalError);
  const portal = useStoredForm({ ...portalForm, onFailure: ofPortal.onFatalError });
  const mail = useStoredForm({ ...mailForm, onFailure: onFatalError }, tab === 'email');
  const { isTesting, test } = useConnectionTest(ofPortal.onFatalError);

  // WhatsApp has no form here, so there is no Save for it and nothing to discard on leaving.
  const form = { general, gst: portal, email: mail, whatsapp: undefined }[tab];
  const mayMail = canWrite || canModify;
  // Mail settings can be saved with either right, the general and portal ones only with 'write'.
  const canSave = { general: canWrite, gst: canWrite, email: mayMail, whatsapp: false }[tab];
  const isSaving = general.isSaving || portal.isSaving || (form?.isSaving ?? false);
  const isBusy = !form?.fields || isRefreshing || isTesting || isSaving;

  /** What is typed in the open tab is lost by leaving it. */
  const changeTab = async (next: TabName) => {
    if (isSaving) {
      notify('The settings are still being saved.');
      return;
    }
    if (form?.isChanged) {
      // A refusal leaves both the tab and the entries as they are.
      if (!(await mayDiscard())) return;
      // Clears all three forms, so that no unsaved change is left behind in a tab out of sight.
      for (const each of [general, portal, mail]) each.discard();
    }
    setTab(next);
  };
  const refresh = async () => {
    // Leaves isRefreshing alone, as there is no form here whose buttons must wait.
    if (tab === 'whatsapp') return refreshWhatsapp();
    setRefreshing(true);
    // Both requests run side by side, and the buttons stay disabled until the two have ended. The
    // general and portal forms are refreshed together, whichever of them is open.
    if (tab === 'email') await Promise.all([mail.refresh(), invalidate(mailLog.path)]);
    else await Promise.all([general.refresh(), portal.refresh()]);
    setRefreshing(false);
  };

  // The portal's closure is kept while another tab is open and shows again on return to GST.
  const closed = tab === 'gst' ? ofPortal.closure : undefined;
  // Left out after a failed read, when the stored settings are not known. The same element goes
  // into the title bar and the foot.
  const save = canSave && form && !form.read.error && !closed && (
    <button type="button" className="nv-button nv-primary" disabled={isBusy} onClick={form.save}>
      {isSaving && <IonSpinner name="circular" aria-hidden="true" />}
      Save
    </button>
  );
  // Needs the 'modify' right, not 'write'. The test uses what is saved, hence the wait until the
  // portal form has no changes.
  const testConnection = tab === 'gst' && canModify && !closed && (
    <button
      type="button"
      className="nv-button"
      title={
        portal.isChanged ? 'Save changes first before testing' : 'Test saved GST Portal connection'
      }
      disabled={isBusy || portal.isChanged}
      onClick={test}
    >
      {isTesting && <IonSpinner name="circular" aria-hidden="true" />}
      Test Connection
    </button>
  );
  return (
    <SettingsFrame
      title="Settings"
      backPath="/configuration"
      closure={closure}
      refresh={refresh}
      tab={tab}
      tabs={
        <div className={styles.tabs}>
          <div className="nv-segment" role="radiogroup" aria-label="Part">
            {tabs.map(({ name, label }) => (
              <label key={name}>
                <input
                  type="radio"
                  name="settings-tab"
                  checked={name === tab}
                  onChange={() => void changeTab(name)}
                />
                <span>{label}</span>
              </label>
            ))}
          </div>
        </div>
      }
      save={save}
      foot={
        (testConnection || save) && (
          <>
            {testConnection}
            {save}
          </>
        )
      }
    >
      {closed && (
        <InsteadOfRows
          icon={closed.icon}
          heading={closed.title}
          text={closed.message}
          again={() => {
            // Both calls are needed: the first takes the closure away so that the tab is drawn
            // again, the second fetches its record anew.
            ofPortal.reopen();
            portal.read.again();
          }}
        />
      )}
      {form?.read.error && !closed ? (
        <FailedRead error={form.read.error} again={form.read.again}>
          The settings could not be read, so they cannot be changed now.
        </FailedRead>
      ) : null}
      {form?.read.isLoading && <Loading />}
      {tab === 'general' && <GeneralTab form={general} canWrite={canWrite} />}
      {tab === 'gst' && !closed && (
        <GstPortalTab form={portal} canWrite={canWrite} canTest={canModify} />
      )}
      {tab === 'email' && (
        <EmailSettingsPanel
          form={mail}
          canWrite={mayMail}
          canSend={canModify}
          onFatalError={onFatalError}
        />
      )}
      {tab === 'whatsapp' && <WhatsAppPanel onFatalError={onFatalError} />}
    </SettingsFrame>
  );
}

function Loading() {
  return (
    <div className={styles.loading}>
      <IonSpinner name="circular" aria-label="Loading the settings" />
    </div>
  );
}
