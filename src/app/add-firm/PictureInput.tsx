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
      <span className={`nv-button ${styles.choose}`}>
        Choose Image
        <input
          id={id}
          type="file"
          accept="image/*"
          onChange={({ currentTarget: input }) => {
            const [file] = input.files ?? [];
            // The same file can be chosen again.
            input.value = '';
            if (!file) return;
            const reader = new FileReader();
            reader.onload = () => change(String(reader.result));
            reader.onerror = () => notify('The image could not be read.', { tone: 'danger' });
            reader.readAsDataURL(file);
          }}
        />
      </span>
      {value && <span className={styles.attached}>✓ Attached</span>}
    </div>
  );
}
