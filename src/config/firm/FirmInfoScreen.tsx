/*
 * Shows the firm's stored record one tab at a time and saves it as a whole. `useStoredForm`
 * supplies the fields and the ways to read, change and save them, while `firmTabs` says which
 * fields each tab draws. All tabs work on the same `fields`, so switching between them changes
 * only what is drawn. A failed read takes away both save buttons and shows a way to try again.
 */
import { IonContent, IonIcon, IonPage, IonSpinner } from '@ionic/react';
import { useMemo, useState } from 'react';
import { useApp } from '@/core/app-context';
import { FailedRead } from '@/shared/FailedRead';
import { notify } from '@/shared/feedback';
import { FormFields, FormSection } from '@/shared/form/FormFields';
import { namedWork } from '@/shared/newest-work';
import { PullToRefresh } from '@/shared/PullToRefresh';
import { ReportHeader } from '@/shared/report/ReportHeader';
import { useStoredForm } from '../stored-form';
import styles from './FirmInfoScreen.module.css';
import { copyOfficialAddress, firmForm } from './firm-record';
import { firmTabs } from './firm-tabs';

/** The record of the open firm, a part of it at a time. */
export default function FirmInfoScreen() {
  const { loadFirms, loadUser } = useApp();
  // After a save the firms are loaded first and the user only once that has succeeded.
  const { fields, change, read, refresh, save, isSaving } = useStoredForm({
    ...firmForm,
    // The firm's state decides the tax of the next document. Not every service names it with the user.
    onSaved: () => void loadFirms().then(loadUser),
  });
  // Passed as an initializer, `namedWork` gives one object that lasts as long as the screen. The
  // tabs and the save buttons must share it, since saving waits for the work the tabs hand to it.
  const [pictures] = useState(namedWork);
  const tabs = useMemo(() => firmTabs(pictures), [pictures]);
  const [open, setOpen] = useState('Basic');
  // The open tab is held by name, so 'Basic' must match one from `firmTabs`; without a match no
  // section is drawn.
  const tab = tabs.find(({ name }) => name === open);
  const [isRefreshing, setRefreshing] = useState(false);

  // Draws the button for both the header and the foot of the page, so the two are disabled under
  // the same conditions. A click waits for `pictures.settled()` before it calls `save`; saving at
  // once could overtake a picture still being worked on.
  const saveButton = (text: string, className = '') =>
    !read.error && (
      <button
        type="button"
        className={`nv-button nv-primary ${className}`}
        disabled={!fields || isRefreshing || isSaving}
        onClick={() => void pictures.settled().then(save)}
      >
        {isSaving && <IonSpinner name="circular" aria-hidden="true" />}
        {text}
      </button>
    );
  return (
    <IonPage>
      <ReportHeader title="Firm Settings" backPath="/configuration">
        {saveButton('Save')}
      </ReportHeader>
      <IonContent>
        <PullToRefresh
          refresh={async () => {
            // Disables both save buttons until the record has been read again, so that no save
            // starts in the middle of a refresh.
            setRefreshing(true);
            await refresh();
            setRefreshing(false);
          }}
        />
        {read.error ? (
          <FailedRead error={read.error} again={read.again}>
            The firm could not be read, so it cannot be changed now.
          </FailedRead>
        ) : null}
        {read.isLoading && (
          <div className={styles.loading}>
            <IonSpinner name="circular" aria-label="Loading the firm" />
          </div>
        )}
        {fields && (
          <div className={styles.page}>
            <div className={`nv-segment ${styles.tabs}`} role="radiogroup" aria-label="Part">
              {tabs.map(({ name, icon }) => (
                <label key={name}>
                  <input
                    type="radio"
                    name="firm-tab"
                    checked={name === open}
                    onChange={() => setOpen(name)}
                  />
                  <span>
                    <IonIcon icon={icon} aria-hidden="true" />
                    {name}
                  </span>
                </label>
              ))}
            </div>
            {tab && (
              <FormSection title={tab.title}>
                {tab.copiesAddress && (
                  <button
                    type="button"
                    className={`nv-link ${styles.copy}`}
                    onClick={() => {
                      change(copyOfficialAddress);
                      notify('Official address copied to delivery address!', {
                        tone: 'success',
                        duration: 2000,
                      });
                    }}
                  >
                    Copy Official Address
                  </button>
                )}
                <FormFields fields={tab.fields} {...fields} />
              </FormSection>
            )}
            {saveButton('Save Firm Settings', styles.wide)}
          </div>
        )}
      </IonContent>
    </IonPage>
  );
}
