import { IonIcon } from '@ionic/react';
import { gridOutline, listOutline } from 'ionicons/icons';
import styles from './ViewModeToggle.module.css';
import { type ReportViewMode, useReportViewMode } from './view-mode';

const modes: { mode: ReportViewMode; text: string; icon: string }[] = [
  { mode: 'grid', text: 'Grid View', icon: gridOutline },
  { mode: 'table', text: 'Table View', icon: listOutline },
];

interface ViewModeToggleProps {
  viewMode?: ReportViewMode;
  onChange?: (mode: ReportViewMode) => void;
}

/** Left to itself, it switches every open report. */
export function ViewModeToggle({ viewMode, onChange }: ViewModeToggleProps) {
  const own = useReportViewMode();
  const shown = viewMode ?? own.viewMode;
  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset is for the fields of a form.
    <div role="group" aria-label="Report view mode" className={styles.toggle}>
      {modes.map(({ mode, text, icon }) => (
        <button
          key={mode}
          type="button"
          className="nv-icon-button"
          title={text}
          aria-label={text}
          aria-pressed={mode === shown}
          onClick={() => (onChange ?? own.setViewMode)(mode)}
        >
          <IonIcon icon={icon} aria-hidden="true" />
        </button>
      ))}
    </div>
  );
}
