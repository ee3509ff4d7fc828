/*
 * Collects the inputs of a new reconciliation run and creates it either from a chosen statement
 * file or from a download at the tax portal. Period, books date and tolerance belong to the parent
 * and change through enter, while the file is kept here. Both ways check the books date first,
 * share one request state and end by passing the id of the new run to onCreated. The portal
 * session next to them is opened separately, by requesting a code and then verifying it.
 */
import { IonSpinner } from '@ionic/react';
import { useEffect, useState } from 'react';
import { useApp } from '@/core/app-context';
import { Badge } from '@/shared/Badge';
import { FileButton } from '@/shared/FileButton';
import { DigitsInput } from '@/shared/form/controls';
import { FormFields } from '@/shared/form/FormFields';
import type { Field } from '@/shared/form/fields';
import { newestWork } from '@/shared/newest-work';
import card from '@/shared/report/ReportFilterCard.module.css';
import {
  checkPortalSession,
  createPortalReconRun,
  createReconRun,
  requestPortalOtp,
  verifyPortalOtp,
} from '../gst-api';
import { createdRunId } from './answers';
import styles from './RunControls.module.css';
import {
  fileRunRequest,
  periodOfFile,
  portalRunRequest,
  type RunInputs,
  usualTolerance,
} from './run-requests';
import { say, useRequests } from './use-requests';

/**
 * This tells the type checker about the name but creates no variable. The name must exist at run
 * time, or reading it would throw a ReferenceError. When it is empty, the help text speaks of the
 * firm's GST provider instead.
 */
declare const __GST_PROVIDER__: string;

interface RunControlsProps {
  inputs: RunInputs;
  enter: (changes: Partial<RunInputs>) => void;
  onCreated: (runId: string) => void;
}

/**
 * Joins the parent's inputs and the local file so that one FormFields can show them all; onChange
 * below parts them again.
 */
type Fields = RunInputs & { file: File | undefined };

const fields: readonly Field<Fields>[] = [
  { kind: 'month', key: 'period', label: 'Return Period', width: 'quarter' },
  { kind: 'date', key: 'from_date', label: 'Books From Date', width: 'quarter' },
  {
    kind: 'number',
    key: 'tolerance',
    label: 'Tolerance',
    places: 2,
    placeholder: usualTolerance,
    staysEmpty: true,
    width: 'quarter',
  },
  {
    kind: 'custom',
    key: 'file',
    label: 'GSTR-2B file (JSON / Excel)',
    width: 'quarter',
    render: ({ id, values: { file }, disabled, change }) => (
      <label htmlFor={id} className={`nv-input ${styles.file}`}>
        <span>{file?.name ?? 'Choose file'}</span>
        <FileButton
          id={id}
          accept=".json,.xlsx,.xls,application/json"
          disabled={disabled}
          onChoose={(chosen) => change('file', chosen)}
        >
          Browse
        </FileButton>
      </label>
    ),
  },
];

/** Makes a run of a statement that lies in a file, or of the one at the tax portal. */
export function RunControls({ inputs, enter, onCreated }: RunControlsProps) {
  const [file, choose] = useState<File>();
  // The function itself is handed to useState, which calls it on the first render and keeps the
  // result. All file choices therefore go through one and the same object.
  const [reading] = useState(newestWork);
  // Shared by both ways of making a run, so while one is under way the buttons of both are
  // disabled.
  const creation = useRequests();

  const chooseFile = (chosen: File) => {
    // No run is made of it before its month stands in the field.
    choose(undefined);
    // Until the month has been read, file is undefined and the run button stays disabled. A file
    // that yields no period is still accepted, and the period already in the field is left alone.
    reading.run(periodOfFile(chosen), (period) => {
      choose(chosen);
      if (period) enter({ period });
    });
  };
  const createRunFromFile = () => {
    if (!file) {
      say('Please select a GSTR-2B JSON or Excel file.', 'danger');
      return;
    }
    // The message has already been shown by hasFromDate, so stopping is all that is left to do.
    if (!hasFromDate(inputs)) return;
    creation.send(async () => {
      // The request is built inside the task that is sent, so a file that cannot be turned into a
      // request fails under the same message as a refused run.
      const answer = await createReconRun(await fileRunRequest(inputs, file));
      // Another one may have been chosen meanwhile.
      choose((current) => (current === file ? undefined : current));
      say(`Reconciliation run created from ${file.name}.`, 'success');
      onCreated(createdRunId(answer));
    }, 'Invalid file or reconciliation failed.');
  };
  const createRunFromPortal = () => {
    if (!hasFromDate(inputs)) return;
    // Needs no file: the request is made from the inputs alone. It goes through the same creation
    // state as the file run.
    creation.send(async () => {
      const answer = await createPortalReconRun(portalRunRequest(inputs));
      say('Portal GSTR-2B reconciliation completed.', 'success');
      onCreated(createdRunId(answer));
    }, 'Portal reconciliation failed.');
  };
  return (
    <section className={card.card} aria-label="New reconciliation run">
      <div className={card.fields}>
        <FormFields
          fields={fields}
          values={{ ...inputs, file }}
          onChange={(key, value) => {
            // The file stays in this component and has its month read first; the other fields go
            // to the parent. An emptied date is passed on as it is, and hasFromDate then stops the
            // run.
            if (key === 'file') chooseFile(value as File);
            // An emptied month names no period.
            else if (key !== 'period' || value) enter({ [key]: value });
          }}
        />
        <button
          type="button"
          className="nv-button nv-primary"
          disabled={creation.isBusy || !file}
          onClick={createRunFromFile}
        >
          {creation.isBusy && <IonSpinner name="circular" aria-hidden="true" />}
          Run Reconciliation
        </button>
      </div>
      <p className={styles.help}>
        Or download the GSTR-2B straight from the GST portal through{' '}
        {__GST_PROVIDER__ || "the firm's GST provider"} (the portal sends an OTP to the registered
        mobile / e-mail; the session lasts about 6 hours). Uses the return period, books from date
        and tolerance above.
      </p>
      <div className={styles.portal}>
        <PortalSession />
        <button
          type="button"
          className="nv-button"
          disabled={creation.isBusy}
          onClick={createRunFromPortal}
        >
          Download from portal &amp; Reconcile
        </button>
      </div>
    </section>
  );
}

/** Without it the service would choose itself from where on the books count. */
function hasFromDate({ from_date }: RunInputs): boolean {
  // Speaks as well as tests, so callers just return on false and add no message of their own.
  if (!from_date) say('Books From Date is required.', 'danger');
  return from_date !== '';
}

/** Opens the tax portal with the code that it sends to the firm. */
function PortalSession() {
  const { firmId } = useApp().session;
  // Holds the id of the firm whose session was found active, not a plain yes or no. If firm 3 has
  // a session and the user switches to firm 5, the comparison 3 === 5 turns the badge off at once,
  // before the new check has answered.
  const [firmWithSession, setFirmWithSession] = useState<number>();
  useEffect(() => {
    void checkPortalSession().then((isActive) => {
      // Uses the firmId of the render that started the check, so a late answer never marks the
      // firm switched to meanwhile as active.
      if (isActive) setFirmWithSession(firmId);
    });
  }, [firmId]);
  const isActive = firmWithSession === firmId;

  const [otp, setOtp] = useState('');
  // Two separate states, so a code request under way does not block the verification of a code
  // already at hand.
  const request = useRequests();
  const verification = useRequests();

  const verify = () => {
    if (!otp) {
      say('Please enter the OTP.', 'danger');
      return;
    }
    verification.send(async () => {
      await verifyPortalOtp(otp);
      // Runs only after the service has accepted the code. On a failure the badge stays as it was
      // and the typed digits remain, so they can be corrected.
      setFirmWithSession(firmId);
      setOtp('');
      say('Portal session activated.', 'success');
    }, 'OTP verification failed.');
  };
  return (
    <>
      <Badge tone={isActive ? 'success' : 'medium'}>
        {isActive ? 'Portal session active' : 'No portal session'}
      </Badge>
      <button
        type="button"
        className="nv-button"
        disabled={request.isBusy}
        onClick={() =>
          request.send(async () => {
            await requestPortalOtp();
            say('OTP sent to GST registered mobile/email.', 'success');
          }, 'Failed to request OTP.')
        }
      >
        {request.isBusy ? 'Requesting...' : 'Request OTP'}
      </button>
      <form
        className={styles.otp}
        onSubmit={(event) => {
          // A form lets the Enter key verify the code, but its default submit would reload the
          // page.
          event.preventDefault();
          verify();
        }}
      >
        <DigitsInput
          aria-label="OTP"
          placeholder="OTP"
          autoComplete="one-time-code"
          maxLength={8}
          value={otp}
          change={setOtp}
        />
        <button type="submit" className="nv-button" disabled={verification.isBusy || !otp}>
          {verification.isBusy ? 'Verifying...' : 'Verify OTP'}
        </button>
      </form>
    </>
  );
}
