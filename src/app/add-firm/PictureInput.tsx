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
        onChoose={(file) => {
          const reader = new FileReader();
          reader.onload = () => change(String(reader.result));
          reader.onerror = () => notify('The image could not be read.', { tone: 'danger' });
          reader.readAsDataURL(file);
        }}
      >
        Choose Image
      </FileButton>
      {value && <span className={styles.attached}>✓ Attached</span>}
    </div>
  );
}
