import { useEffect, useMemo, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { saveFailureText } from '@/core/failure-text';
import { isUnanswered } from '@/core/request-failures';
import { inform, notify } from '../feedback';
import { isToldElsewhere } from './failed-save';
import { isUnsaved, markSaving, markUnsaved } from './unsaved';

/** What remains to be done once the record is saved: tell the opener, close the form. */
export type AfterSave = () => void;

/**
 * Checks, sends and answers with what is to follow. Answering nothing means that nothing was saved,
 * because a check refused or the user said no.
 */
export type Save = () => Promise<AfterSave | undefined> | AfterSave | undefined;

export interface SaveGuard {
  /** From the press of a save button until the form has closed. */
  readonly locked: boolean;
  /** The same at this very moment, ahead of the next drawing. */
  isLocked(): boolean;
  /** Runs the save unless another one is under way. Answers once it has ended, however that was. */
  run(save: Save): Promise<void>;
  /** For a form that stays open after a save to take the next entry. */
  unlock(): void;
  /** Something was entered; until a save has taken it, the window does not close unasked. */
  noteEntry(): void;
  hasEntries(): boolean;
}

export interface SaveGuardOptions {
  /** Takes a failed save; without it the failure is shown as a notice. */
  onFailure?: (failure: unknown) => void;
}

/**
 * One save at a time, for every button of a form. Only a failure unlocks it: a voucher must not be
 * booked twice because somebody pressed again while the form was closing.
 */
export function useSaveGuard(isOpen = true, { onFailure }: SaveGuardOptions = {}): SaveGuard {
  const [locked, setLocked] = useState(false);
  const state = useRef({ opening: 0, locked: false, isOpen, onFailure });
  state.current.isOpen = isOpen;
  state.current.onFailure = onFailure;

  const guard = useMemo(() => {
    const lock = (value: boolean) => {
      state.current.locked = value;
      // Shown a moment later: a check that refuses at once leaves buttons and focus as they are.
      if (value) setTimeout(() => setLocked(state.current.locked));
      else setLocked(false);
    };
    return {
      isLocked: () => state.current.locked,
      unlock: () => lock(false),
      // Sheets that close together with the form still tell of theirs.
      noteEntry: () => markUnsaved(state, state.current.isOpen),
      hasEntries: () => isUnsaved(state),
      async run(save: Save) {
        if (state.current.locked) return;
        const { opening } = state.current;
        const stillOpen = () => state.current.opening === opening;
        lock(true);
        markSaving(state, true);
        try {
          const afterSave = await save();
          if (!stillOpen()) return;
          if (!afterSave) {
            lock(false);
            return;
          }
          markUnsaved(state, false);
          // At once: the next key is meant for what comes after the form.
          flushSync(afterSave);
        } catch (failure) {
          if (!stillOpen()) {
            // Whoever has left the page meanwhile takes the record for saved.
            showFailure(failure);
            return;
          }
          lock(false);
          const report = state.current.onFailure ?? showFailure;
          report(failure);
        } finally {
          markSaving(state, false);
        }
      },
    };
  }, []);

  useEffect(() => {
    if (!isOpen) return;
    state.current.isOpen = true;
    guard.unlock();
    return () => {
      // Also where the form goes with its whole screen.
      state.current.isOpen = false;
      markUnsaved(state, false);
      // What is still on its way belongs to this opening and must not touch the next one.
      state.current.opening += 1;
      state.current.locked = true;
    };
  }, [isOpen, guard]);

  return { ...guard, locked: locked || !isOpen };
}

function showFailure(failure: unknown) {
  if (isToldElsewhere(failure)) return;
  const message = `Could not save. ${saveFailureText(failure, 'No connection.')}`;
  // Missed in passing, the doubt would have the record entered a second time.
  if (isUnanswered(failure)) void inform(message);
  else notify(message, { tone: 'danger', duration: 10_000 });
}
