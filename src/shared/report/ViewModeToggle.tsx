/*
 * Draws a button for each entry of `modes` and marks the one on show as pressed. The mode and its
 * setter come from the props where given, otherwise from `useReportViewMode`.
 */
import { gridOutline, listOutline } from 'ionicons/icons';
import { IconButton } from '../IconButton';
import styles from './ViewModeToggle.module.css';
import { type ReportViewMode, useReportViewMode } from './view-mode';

const modes: { mode: ReportViewMode; text: string; icon: string }[] = [
  { mode: 'grid', text: 'Grid View', icon: gridOutline },
  { mode: 'table', text: 'Table View', icon: listOutline },
];

interface ViewModeToggleProps {
  /**
   * Give this together with `onChange`: each falls back by itself, so one alone would show one
   * mode and switch another.
   */
  viewMode?: ReportViewMode;
  onChange?: (mode: ReportViewMode) => void;
}

/** Left to itself, it switches every open report. */
export function ViewModeToggle({ viewMode, onChange }: ViewModeToggleProps) {
  // Called even when both props are given, since a hook may not be called conditionally.
  const own = useReportViewMode();
  const shown = viewMode ?? own.viewMode;
  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset is for the fields of a form.
    <div role="group" aria-label="Report view mode" className={styles.toggle}>
      {modes.map(({ mode, text, icon }) => (
        <IconButton
          icon={icon}
          label={text}
          key={mode}
          aria-pressed={mode === shown}
          onClick={() => (onChange ?? own.setViewMode)(mode)}
        />
      ))}
    </div>
  );
}
