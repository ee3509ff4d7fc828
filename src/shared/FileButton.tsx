import styles from './FileButton.module.css';

interface FileButtonProps {
  /** For a label that stands outside; without one, the text names the field. */
  id?: string;
  /** As the file field of the browser takes it. */
  accept: string;
  disabled?: boolean;
  onChoose: (file: File) => void;
  children: string;
}

/** Opens the choice of one file. */
export function FileButton({ id, accept, disabled, onChoose, children }: FileButtonProps) {
  return (
    <span className={`nv-button ${styles.choose}`}>
      {children}
      <input
        id={id}
        type="file"
        aria-label={id ? undefined : children}
        accept={accept}
        disabled={disabled}
        onChange={({ currentTarget: input }) => {
          const [file] = input.files ?? [];
          // The same file can be chosen again.
          input.value = '';
          if (file) onChoose(file);
        }}
      />
    </span>
  );
}
