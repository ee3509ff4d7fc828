/*
 * Shows the four steps that lead to a new firm and saves it at the end. The draft, the errors and
 * the current step live in a FirmWizard outside React's state; the component reads them through
 * useWizard and sends changes and moves back to it. Both moving on and saving run inside the save
 * guard, whose lock disables the buttons and holds back the focus until it is released. After a
 * successful save the sheet is dismissed and the parent is told of the firm.
 */
import { IonSpinner } from '@ionic/react';
import { arrowForward, checkmark } from 'ionicons/icons';
import { useEffect, useRef, useState, useSyncExternalStore } from 'react';
import { apiClient } from '@/core/api-client';
import { useApp } from '@/core/app-context';
import type { JsonRecord } from '@/core/json';
import { isUnanswered } from '@/core/request-failures';
import { notify } from '@/shared/feedback';
import { FormFields, FormSection, focusField } from '@/shared/form/FormFields';
import { FormSheet } from '@/shared/form/FormSheet';
import { tellFailedSave } from '@/shared/form/failed-save';
import { afresh } from '@/shared/form/opening';
import { useSaveGuard } from '@/shared/form/save-guard';
import { complainOfDateIn } from '@/shared/form/typed-date';
import { IconButton } from '@/shared/IconButton';
import { dropSecondPress } from '@/shared/keys/second-press';
import styles from './AddFirmWizard.module.css';
import type { Step } from './draft';
import { sectionsOfStep } from './firm-fields';
import { FirmWizard } from './firm-wizard';
import { GstinStep } from './GstinStep';
import { newFirmRequest, savedFirm } from './new-firm';
import { ReviewStep } from './ReviewStep';
import { StepBar } from './StepBar';

interface AddFirmWizardProps {
  isOpen: boolean;
  onDismiss: () => void;
  /** Told of the new firm, by its id where the service gave one. */
  onSuccess: (id: number | undefined, record: JsonRecord) => void;
}

/** Leads to a new firm in four steps; what was entered survives until the firm is saved. */
export const AddFirmWizard = afresh(OpenWizard);

function OpenWizard({ isOpen, onDismiss, onSuccess }: AddFirmWizardProps) {
  const { wizard, draft, errors, isFetching } = useWizard(isOpen);
  const { loadFirms } = useApp();
  const guard = useSaveGuard(isOpen, {
    onFailure(failure) {
      tellFailedSave(failure, {
        fallback: 'Failed to save firm. Please check details.',
        title: 'Add Firm',
        refusal: 'notice',
        notice: 6000,
      });
      // The firm may be there all the same: behind the wizard the user can see it.
      if (isUnanswered(failure)) void loadFirms();
    },
  });
  useTarget(wizard, guard.locked);
  const step = draft.currentStep;
  // The fetching of GST details holds up only the way forward from step one; Cancel depends on the
  // guard's lock alone, so the user can still leave.
  const isWaiting = guard.locked || (step === 1 && isFetching);

  const fields = useRef<HTMLDivElement>(null);
  const goOn = () => {
    // The ref is filled only in steps two and three, where the div is drawn; in step one it is
    // null. A complaint ends the move before the guard or the wizard hears of it.
    const complaint = complainOfDateIn(fields.current);
    if (complaint) {
      notify(complaint, { tone: 'danger' });
      return;
    }
    // A second press would pass another step, or save what nobody has reviewed.
    dropSecondPress();
    guard.run(async () => {
      await wizard.next();
      return undefined;
    });
  };
  const save = () => {
    guard.run(async () => {
      // A failed check ends the run before anything is sent, and the draft is kept.
      if (!wizard.checkBusiness()) return undefined;
      const sent = newFirmRequest(draft);
      const answer = await apiClient.post('firms', sent);
      // Reached only when the post has succeeded. A failed one throws past this line to the
      // guard's onFailure, so the draft is not finished and can be sent again.
      wizard.finish();
      notify('Firm added successfully!', { tone: 'success' });
      const { id, record } = savedFirm(answer);
      // Closing and reporting are handed to the guard as a function instead of being done inside
      // the run. In the record passed on, values from the answer replace those sent, and fields
      // the answer leaves out keep what was sent.
      return () => {
        onDismiss();
        // An answer may hold the id alone; the day on which the books begin tells the year to open.
        onSuccess(id, { ...sent, ...record });
      };
    });
  };
  // The button in the title bar and the main one in the footer share these names and run the same
  // handler, so they can't differ about what a step does.
  const forward =
    step < 4
      ? { name: 'Next Step', text: 'Continue', waiting: 'Fetching...', icon: arrowForward }
      : { name: 'Save Firm', text: 'Save Firm', waiting: 'Saving...', icon: checkmark };

  return (
    <FormSheet
      isOpen={isOpen}
      title="Add Firm"
      onClose={onDismiss}
      guard={guard}
      losesNothing
      actions={
        <IconButton
          icon={forward.icon}
          label={forward.name}
          disabled={isWaiting}
          onClick={step < 4 ? goOn : save}
        />
      }
      footer={
        <div className={styles.footer}>
          <button
            type="button"
            className="nv-button"
            disabled={guard.locked}
            onClick={() => (step === 1 ? onDismiss() : wizard.goTo((step - 1) as Step))}
          >
            {step === 1 ? 'Cancel' : 'Back'}
          </button>
          {step === 3 && (
            <button
              type="button"
              className={`nv-link ${styles.skip}`}
              onClick={() => wizard.goTo(4)}
            >
              Skip for now
            </button>
          )}
          <button
            type="button"
            className="nv-button nv-primary"
            disabled={isWaiting}
            onClick={step < 4 ? goOn : save}
          >
            {isWaiting && <IonSpinner name="circular" aria-hidden="true" />}
            {isWaiting ? forward.waiting : forward.text}
          </button>
        </div>
      }
    >
      <StepBar current={step} goTo={wizard.goTo} />
      {step === 1 && (
        <GstinStep draft={draft} errors={errors} isFetching={isFetching} change={wizard.change} />
      )}
      {(step === 2 || step === 3) && (
        <div ref={fields}>
          {sectionsOfStep[step].map(({ title, fields }) => (
            <FormSection key={title} title={title}>
              <FormFields fields={fields} values={draft} onChange={wizard.change} errors={errors} />
            </FormSection>
          ))}
        </div>
      )}
      {step === 4 && <ReviewStep draft={draft} onEdit={() => wizard.goTo(2)} />}
    </FormSheet>
  );
}

/**
 * Keeps one FirmWizard for the life of the component. Its subscribe, state and writeNow are passed
 * without their object, so they must work unbound. state must also return the same object until
 * something changes, since React compares the snapshots and would otherwise render again without
 * end.
 */
function useWizard(isOpen: boolean) {
  const [wizard] = useState(() => new FirmWizard());
  const state = useSyncExternalStore(wizard.subscribe, wizard.state);
  useEffect(() => {
    if (!isOpen) return;
    // Opening is paired with the close in the cleanup, which runs when the sheet closes and when
    // the component goes away. While it is open, pagehide writes the draft at once, as a page that
    // is being left may get no later chance.
    wizard.open();
    window.addEventListener('pagehide', wizard.writeNow);
    return () => {
      window.removeEventListener('pagehide', wizard.writeNow);
      wizard.close();
    };
  }, [isOpen, wizard]);
  return { wizard, ...state };
}

/** Puts the focus where a move leads, once nothing locks the fields any more. */
function useTarget(wizard: FirmWizard, isLocked: boolean) {
  // Read during render, which is current because useWizard renders the component again when the
  // wizard's state changes.
  const { target } = wizard.state();
  // Starts with the target present at mount, so that one gets no focus. Targets are compared by
  // identity: a second move to the same field needs a new object to be noticed.
  const reached = useRef(target);
  useEffect(() => {
    // Once for each move: after a refused save the user stays at the button.
    if (!target || isLocked || reached.current === target) return;
    reached.current = target;
    focusField(target.field);
  }, [target, isLocked]);
}
