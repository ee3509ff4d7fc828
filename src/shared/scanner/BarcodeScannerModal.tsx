/*
 * Shows a sheet in which codes arrive from the camera or through a text field. Both ways end in
 * the same step, which shows a note, hands the code to the caller and, if one code is enough,
 * stops the camera and asks to close. Codes from the camera first pass a memory that drops quick
 * repeats, while typed ones skip it. The camera runs only while the sheet is open, and its errors
 * take the place of the picture.
 */
import { IonSpinner } from '@ionic/react';
import { checkmark, close, flash, flashOutline } from 'ionicons/icons';
import { type ReactNode, type RefObject, useEffect, useRef, useState } from 'react';
import { isPhone, loadPhoneScanner } from '@/core/phone';
import { onEnter } from '../form/on-enter';
import { IconButton } from '../IconButton';
import { Sheet } from '../Sheet';
import styles from './BarcodeScannerModal.module.css';
import { codeMemory } from './repeated-code';
import { useCamera } from './use-camera';

export interface BarcodeScannerModalProps {
  isOpen: boolean;
  onDismiss: () => void;
  title?: string;
  subtitle?: string;
  /** Takes each code, trimmed. */
  onScan: (code: string) => void;
  /** Asks to close after the first code; else several can be scanned in a row. */
  closeOnScan?: boolean;
}

/** Reads codes with a hand scanner, the camera or from the keyboard. */
export function BarcodeScannerModal({ isOpen, onDismiss, ...rest }: BarcodeScannerModalProps) {
  // Kept here and not in Scanner, so it survives if the sheet mounts its content anew. React calls
  // codeMemory once, for the first render.
  const [memory] = useState(codeMemory);
  return (
    <Sheet className={styles.modal} isOpen={isOpen} onClose={onDismiss} label={rest.title}>
      <Scanner {...rest} isOpen={isOpen} onDismiss={onDismiss} memory={memory} />
    </Sheet>
  );
}

interface ScannerProps extends BarcodeScannerModalProps {
  memory: ReturnType<typeof codeMemory>;
}

function Scanner({
  isOpen,
  onDismiss,
  title = 'Scan Barcode / Serial',
  subtitle = 'Point the camera at a barcode or QR code, or enter it manually below.',
  onScan,
  closeOnScan = false,
  memory,
}: ScannerProps) {
  const video = useRef<HTMLVideoElement>(null);
  const field = useRef<HTMLInputElement>(null);
  const [typed, setTyped] = useState('');
  const [note, setNote] = useState('');

  // The caller gets the code before the sheet is asked to close. Stopping the camera first means
  // that a frame still being read cannot deliver another code in the meantime. With closeOnScan
  // off, the camera simply goes on.
  const accept = (code: string, how: string) => {
    setNote(`${how}: ${code}`);
    onScan(code);
    if (!closeOnScan) return;
    camera.stop();
    onDismiss();
  };
  // Trimmed before it is compared, so "SN1 " and "SN1" are the same code. A blank reading is
  // dropped before it reaches the memory, where it would replace the last code and let that one
  // count again too early.
  const camera = useCamera(isOpen, video, (seen) => {
    const code = seen.trim();
    if (code && !memory.isRepeated(code)) accept(code, 'Scanned');
  });
  // A typed code does not ask the memory, so the same serial can be added twice in a row. The
  // field is emptied even when it held only spaces, ready for the next entry. A hand scanner that
  // types its code and ends with Enter comes this way too.
  const submit = () => {
    const code = typed.trim();
    setTyped('');
    if (code) accept(code, 'Added');
  };

  // Runs once for each mounting of Scanner, not at each opening of the sheet. The returned
  // function ends the watch if the content goes away before it was drawn.
  useEffect(() => {
    // The keyboard of a phone would cover the camera's picture.
    if (!field.current || isPhone()) return;
    return focusWhenDrawn(field.current);
  }, []);

  return (
    <div className={styles.sheet}>
      <header className={`nv-title-bar ${styles.header}`}>
        <IconButton icon={close} label="Close scanner" onClick={onDismiss} />
        <h1>{title}</h1>
        {camera.hasTorch && (
          <IconButton
            icon={camera.isTorchOn ? flash : flashOutline}
            label={camera.isTorchOn ? 'Turn off flash' : 'Turn on flash'}
            aria-pressed={camera.isTorchOn}
            onClick={camera.toggleTorch}
          />
        )}
        <IconButton icon={checkmark} label="Done scanning" onClick={onDismiss} />
      </header>
      <div className={styles.content}>
        <p className={styles.subtitle}>{subtitle}</p>
        <Picture video={video} isStarting={camera.isStarting}>
          {camera.error && (
            <div role="alert" className={styles.error}>
              <p>{camera.error}</p>
              {camera.isRefused && isPhone() && (
                <button type="button" className="nv-button" onClick={openSettings}>
                  Open Settings
                </button>
              )}
              <button type="button" className="nv-button" onClick={camera.retry}>
                Retry Camera
              </button>
            </div>
          )}
        </Picture>
        <p role="status" className={styles.note}>
          {note}
        </p>
        <div className={styles.manual}>
          <input
            ref={field}
            className="nv-input"
            aria-label="Barcode or serial number"
            placeholder="Scan with USB/BT scanner or type serial..."
            autoComplete="off"
            spellCheck={false}
            value={typed}
            onChange={(event) => setTyped(event.currentTarget.value)}
            onKeyDown={onEnter(submit)}
          />
          <button type="button" className="nv-button" onClick={submit}>
            Add
          </button>
        </div>
      </div>
    </div>
  );
}

/** The toolkit puts a sheet's content on the page before the sheet is to be seen. */
function focusWhenDrawn(field: HTMLElement): () => void {
  // An observer reports once when it begins to watch and again when the size changes. A field that
  // is not laid out has width 0, and focus would fail there, so the first report with a real width
  // sets it. Disconnecting before that keeps later resizes from pulling the focus back.
  const observer = new ResizeObserver(() => {
    if (field.offsetWidth === 0) return;
    observer.disconnect();
    field.focus();
  });
  observer.observe(field);
  return () => observer.disconnect();
}

interface PictureProps {
  video: RefObject<HTMLVideoElement | null>;
  isStarting: boolean;
  /** Why there is no picture, in its place. */
  children?: ReactNode;
}

/**
 * On a phone there is no video element, because the phone draws its picture beneath the page. An
 * error goes before the aiming frame: an empty error text makes children falsy, so the frame shows
 * once starting is over.
 */
function Picture({ video, isStarting, children }: PictureProps) {
  return (
    <div className={styles.picture}>
      {!isPhone() && <video ref={video} muted playsInline aria-label="Camera" />}
      {isStarting && (
        <span className={styles.starting}>
          <IonSpinner name="circular" aria-hidden="true" />
          Starting camera...
        </span>
      )}
      {children || (!isStarting && <span className={styles.aim} aria-hidden="true" />)}
    </div>
  );
}

async function openSettings() {
  try {
    // Both the loading of the scanner and the call itself may fail, and either failure ends in the
    // catch.
    await (await loadPhoneScanner()).openSettings();
  } catch {
    // The message above the button still says what is to be done.
  }
}
