/*
 * Turns a chosen image file into text through readPicture and hands it to the parent, which owns
 * the value; nothing is kept here.
 */
import { readPicture } from '@/config/firm/firm-pictures';
import { FileButton } from '@/shared/FileButton';
import { notify } from '@/shared/feedback';
import styles from './PictureInput.module.css';

interface PictureInputProps {
  id: string;
  /** A data URL, or empty. */
  value: string;
  change: (picture: string) => void;
}

export function PictureInput({ id, value, change }: PictureInputProps) {
  return (
    <div className={styles.picture}>
      <FileButton
        id={id}
        accept="image/*"
        onChoose={async (file) => {
          const picture = await readPicture(file);
          // An empty result does not reach change, so a failed read leaves an earlier picture in
          // place.
          if (picture) change(picture);
          else notify('The image could not be read.', { tone: 'danger' });
        }}
      >
        Choose Image
      </FileButton>
      {value && <span className={styles.attached}>✓ Attached</span>}
    </div>
  );
}
