/*
 * Offers two ways to pick a bill, a file dialog and the camera, and shows the chosen file with its
 * size. Both ways lead through the same check before the parent hears of the file. The parent
 * holds the file and the extracting flag; while extraction runs, the choosers and the remove
 * button are disabled, so the file on show stays the one being read.
 */
import { IonIcon, IonSpinner } from '@ionic/react';
import { cameraOutline, cloudUploadOutline, documentOutline, trashOutline } from 'ionicons/icons';
import type { ComponentProps } from 'react';
import { notify } from '@/shared/feedback';
import { IconButton } from '@/shared/IconButton';
import { billFileFault, offeredFiles } from './bill-file';
import styles from './bill-scanner.module.css';
import { noticeDuration } from './correction';

interface BillUploadProps {
  title: string;
  file: File | undefined;
  isExtracting: boolean;
  onChange: (file: File | undefined) => void;
}

/** Takes one bill, from a file or from the camera. */
export function BillUpload({ title, file, isExtracting, onChange }: BillUploadProps) {
  // The accept attribute is only a hint to the file dialog, so the check is made here for both
  // choosers. A refused file does not reach the parent, and one chosen earlier stays.
  const take = (chosen: File) => {
    const fault = billFileFault(chosen);
    if (fault) notify(fault, { tone: 'danger', duration: noticeDuration });
    else onChange(chosen);
  };
  // The size is shown in units of 1_048_576 bytes, so a file of 2_621_440 bytes reads "2.50 MB".
  return (
    <div className={styles.upload}>
      <section className={styles.card}>
        <IonIcon icon={cloudUploadOutline} aria-hidden="true" />
        <h2>{title}</h2>
        <p>Supports PDF, JPG, PNG, WebP up to 10 MB</p>
        <div className={styles.choosers}>
          <FileChooser
            icon={documentOutline}
            text="Choose File"
            accept={offeredFiles}
            disabled={isExtracting}
            onTake={take}
          />
          <FileChooser
            icon={cameraOutline}
            text="Camera / Photo"
            accept="image/*"
            capture="environment"
            disabled={isExtracting}
            onTake={take}
          />
        </div>
      </section>
      {file && (
        <section className={styles.file} aria-label="Chosen file">
          <span>{file.name}</span>
          <small>{(file.size / 1_048_576).toFixed(2)} MB</small>
          <IconButton
            icon={trashOutline}
            label="Remove file"
            disabled={isExtracting}
            onClick={() => onChange(undefined)}
          />
        </section>
      )}
      {isExtracting && (
        <p className={styles.working} role="status">
          <IonSpinner name="dots" aria-hidden="true" />
          Analyzing invoice with Corvel Vision...
        </p>
      )}
    </div>
  );
}

interface FileChooserProps
  extends Pick<ComponentProps<'input'>, 'accept' | 'capture' | 'disabled'> {
  icon: string;
  text: string;
  onTake: (file: File) => void;
}

function FileChooser({ icon, text, onTake, ...input }: FileChooserProps) {
  // The label wraps the input, so pressing it opens the dialog. A false data-off becomes
  // undefined, which makes React leave the attribute out.
  return (
    <label className={`nv-button ${styles.chooser}`} data-off={input.disabled || undefined}>
      <IonIcon icon={icon} aria-hidden="true" />
      {text}
      <input
        {...input}
        type="file"
        onChange={({ currentTarget }) => {
          // Has to come before the value is cleared, since clearing also empties the list of
          // files.
          const [file] = currentTarget.files ?? [];
          // The same file can be chosen again.
          currentTarget.value = '';
          // The list may be empty, and then nothing is reported and the earlier choice stands.
          if (file) onTake(file);
        }}
      />
    </label>
  );
}
