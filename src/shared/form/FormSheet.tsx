import { IonSpinner } from '@ionic/react';
import {
  type MouseEvent,
  type ReactNode,
  useContext,
  useEffectEvent,
  useLayoutEffect,
  useRef,
} from 'react';
import { isAutoZero, isAutoZeroInput } from '@/core/auto-zero';
import { FailedRead } from '../FailedRead';
import { notify } from '../feedback';
import { focusFirst, hasFinger } from '../keys/kept-focus';
import { dropKeys, dropSparePresses, holdKeysOfSave, useHeldKeys } from '../keys/typed-ahead';
import { Sheet } from '../Sheet';
import { focusField } from './FormFields';
import styles from './FormSheet.module.css';
import { leaveForm } from './leaving';
import { onEnter } from './on-enter';
import { SheetSavingContext } from './SaveButton';
import { type Save, type SaveGuard, useSaveGuard } from './save-guard';
import { complainOfDateIn } from './typed-date';

/** The strict read on which the form stands; what `useRecord` answers fits. */
export interface SheetRead {
  isLoading: boolean;
  error: unknown;
  again: () => void;
  /** Says what an error means for a form that changes no record. */
  failure?: string;
  /** Until it is there, the form has nothing to show, such as the number of a new voucher. */
  hidesForm?: boolean;
}

export interface FormSheetProps {
  isOpen: boolean;
  title: string;
  /** For a sheet of another width. */
  className?: string;
  /** The key of the field that the user is led to, where it is not the first. */
  beginsIn?: string | undefined;
  /**
   * Asked for by Back, Escape and the phone's back button, once the user has agreed to lose what was entered.
   * The owner closes by `isOpen`.
   */
  onClose: () => void;
  /** Left out, the sheet has no Save button. */
  onSave?: Save;
  saveLabel?: string;
  /** No: the button is there but off, while something that it works on is still to be chosen. */
  canSave?: boolean;
  /**
   * Enter in an amount, a quantity or a rate saves too, for sheets that are filled in one after the other;
   * or in any text, where nothing can be saved too early.
   */
  savesOnEnter?: boolean | 'texts';
  /** Left without a save, it asks nothing: it filters a list, its entries stay, or Back is meant to drop them. */
  losesNothing?: boolean;
  /** A guard of the screen's own, where further buttons save beside the sheet's. */
  guard?: SaveGuard;
  /** Until it is there, nothing can be typed or saved. */
  read?: SheetRead;
  /** Further buttons of the header, before Save. */
  actions?: ReactNode;
  /** Tabs above the form, which can be walked through while a save is under way. */
  tabs?: ReactNode;
  footer?: ReactNode;
  children: ReactNode;
}

/** The modal sheet of every form. */
export function FormSheet(props: FormSheetProps) {
  const { isOpen, onClose, className, beginsIn, guard: ownGuard, losesNothing, ...rest } = props;
  const lead = (area: HTMLElement) =>
    beginsIn && !hasFinger() ? focusField(beginsIn) : focusFirst(area);
  const sheetGuard = useSaveGuard(isOpen);
  const guard = ownGuard ?? sheetGuard;
  const leave = () => void leaveForm(guard, onClose);
  const saves = rest.onSave !== undefined || ownGuard !== undefined;
  // Without a save of its own, a sheet writes straight into the form around it.
  const { noteEntry } = useContext(SheetSavingContext);
  return (
    <Sheet
      isOpen={isOpen}
      onClose={onClose}
      label={rest.title}
      className={className}
      canDismiss={async (_data, role) => {
        // The owner closes the sheet, so that a save under way cannot lose its form.
        if (role !== 'backdrop' && role !== 'gesture') return true;
        leave();
        return false;
      }}
      onDidPresent={({ target }) => lead(target as HTMLElement)}
    >
      <FormFrame
        {...rest}
        guard={guard}
        leave={leave}
        lead={lead}
        noteEntry={losesNothing ? () => {} : saves ? guard.noteEntry : noteEntry}
      />
    </Sheet>
  );
}

interface FormFrameProps
  extends Omit<
    FormSheetProps,
    'isOpen' | 'className' | 'beginsIn' | 'guard' | 'onClose' | 'losesNothing'
  > {
  guard: SaveGuard;
  leave: () => void;
  /** To the field in which the user begins. */
  lead: (area: HTMLElement) => void;
  /** Hears of entries, where they are worth a question before they are lost. */
  noteEntry: () => void;
}

function FormFrame({
  title,
  leave,
  lead,
  noteEntry,
  onSave,
  saveLabel = 'Save',
  canSave = true,
  savesOnEnter = false,
  guard,
  read,
  actions,
  tabs,
  footer,
  children,
}: FormFrameProps) {
  const content = useRef<HTMLDivElement>(null);
  const isReady = !read || (!read.isLoading && !read.error);

  // For a record that arrives after the sheet has appeared, and ahead of the keys that have waited for it.
  const begin = useEffectEvent(() => content.current && lead(content.current));
  useLayoutEffect(() => {
    if (isReady) begin();
  }, [isReady]);

  useHeldKeys(read?.isLoading === true);

  const save = async (asked = onSave) => {
    const complaint = complainOfDateIn(content.current);
    if (complaint) notify(complaint, { tone: 'danger' });
    if (complaint || !asked || !isReady || guard.isLocked()) return;
    // The next voucher is often begun before this one is booked, and the next line before this one has its price.
    const release = holdKeysOfSave();
    let isSaved = false;
    try {
      await guard.run(async () => {
        const afterSave = await asked();
        isSaved = afterSave !== undefined;
        return afterSave;
      });
    } finally {
      if (!isSaved) dropKeys();
      else if (!guard.isLocked()) dropSparePresses();
      release();
    }
  };

  return (
    <div className={styles.sheet}>
      <header className={`nv-title-bar ${styles.header}`}>
        <button
          type="button"
          className="nv-icon-button"
          aria-label="Back"
          disabled={guard.locked}
          onClick={(event) => isFirstClick(event) && leave()}
        >
          <svg viewBox="0 0 24 24" aria-hidden="true">
            <path d="m15 5-7 7 7 7" />
          </svg>
        </button>
        <h1>{title}</h1>
        {actions}
        {onSave && !read?.error && (
          <button
            type="button"
            className="nv-button nv-primary"
            disabled={guard.locked || !isReady || !canSave}
            onClick={(event) => isFirstClick(event) && save()}
          >
            {(guard.locked || !isReady) && <IonSpinner name="circular" aria-hidden="true" />}
            {saveLabel}
          </button>
        )}
      </header>
      {tabs && (
        <div className={styles.tabs} data-live>
          {tabs}
        </div>
      )}
      {read?.error ? (
        <FailedRead error={read.error} again={read.again}>
          {read.failure ?? 'The record could not be read, so it cannot be changed now.'}
        </FailedRead>
      ) : null}
      {/* biome-ignore lint/a11y/noStaticElementInteractions: the fields inside take the keys. */}
      <div
        ref={content}
        className={styles.content}
        data-fields
        inert={!isReady || guard.locked}
        onInput={({ currentTarget, target, nativeEvent }) => {
          const isInside = currentTarget.contains(target as Node);
          if (isInside && !isSearch(target as Element) && !isAutoZero(nativeEvent)) noteEntry();
        }}
        onKeyDown={(event) => {
          const { target, currentTarget, key } = event;
          if (!savesOnEnter || key !== 'Enter') return;
          const isText = target instanceof HTMLInputElement && target.matches('.nv-input');
          const isMeant = savesOnEnter === 'texts' ? isText : isAutoZeroInput(target);
          // Keys of a sheet that was opened from here come by as well.
          if (isMeant && currentTarget.contains(target as Node)) onEnter(save)(event);
        }}
      >
        <SheetSavingContext value={{ isLocked: guard.locked, save, noteEntry }}>
          {(isReady || !read?.hidesForm) && children}
        </SheetSavingContext>
      </div>
      {footer && <footer className={styles.footer}>{footer}</footer>}
    </div>
  );
}

/** What is searched for is no entry. */
function isSearch(field: Element): boolean {
  return field.closest('search, [type=search]') !== null;
}

/**
 * The buttons of two sheets lie over each other. A double click on the upper one closes it, and its
 * second half must not save or close the form beneath.
 */
function isFirstClick({ detail }: MouseEvent): boolean {
  return detail < 2;
}
