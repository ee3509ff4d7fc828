/*
 * Lines up the view toggle, the report's own buttons, the download and the refresh, all working on
 * the same controls. Own buttons tied to a task are left out for people without access to it. The
 * download is disabled while loading and when there are no rows, and refresh hands its reload to
 * leaveRows instead of calling it directly.
 */
import { downloadOutline, refreshOutline } from 'ionicons/icons';
import { useState } from 'react';
import { useApp } from '@/core/app-context';
import { IconButton } from '../IconButton';
import { SheetOnDemand } from '../SheetOnDemand';
import { exportCsv } from './export-csv';
import { HeaderButton } from './HeaderButton';
import type { ReportButton, ReportControls } from './report-controls';
import type { ReportDescription } from './report-description';
import { ViewModeToggle } from './ViewModeToggle';
import { useReportViewMode } from './view-mode';

interface ReportButtonsProps<Filters extends object, Answer, Row extends object> {
  report: Pick<ReportDescription<Filters, Answer, Row>, 'buttons' | 'export' | 'refreshIsOff'>;
  controls: ReportControls<Filters, Answer, Row>;
}

/** What stands at the end of a report's header. */
export function ReportButtons<Filters extends object, Answer, Row extends object>({
  report: { buttons = [], export: file, refreshIsOff },
  controls,
}: ReportButtonsProps<Filters, Answer, Row>) {
  const { hasAiTaskAccess } = useApp();
  // Needed for a file marked inCardsOnly, whose button goes away in table view.
  const { isTableView } = useReportViewMode();
  const { shown, isLoading, reload, leaveRows } = controls;
  return (
    <>
      <ViewModeToggle />
      {buttons
        .filter(({ corvelTask }) => !corvelTask || hasAiTaskAccess(corvelTask))
        .map((button) => (
          <OwnButton key={button.text} button={button} controls={controls} />
        ))}
      {file && !(file.inCardsOnly && isTableView) && (
        <IconButton
          icon={downloadOutline}
          label={file.text}
          disabled={isLoading || !shown?.rows.length}
          onClick={() => shown && void exportCsv(file.file(shown), file.failed)}
        />
      )}
      <IconButton
        icon={refreshOutline}
        label="Refresh"
        disabled={refreshIsOff?.(controls)}
        onClick={() => void leaveRows(() => void reload())}
      />
    </>
  );
}

interface OwnButtonProps<Filters, Answer, Row> {
  button: ReportButton<Filters, Answer, Row>;
  controls: ReportControls<Filters, Answer, Row>;
}

function OwnButton<Filters, Answer, Row>({
  button: { text, icon, isOff, run, mayOpen, sheet: Sheet },
  controls,
}: OwnButtonProps<Filters, Answer, Row>) {
  // Three states: undefined until the first opening, so the sheet is not mounted before it is
  // wanted; then true or false. A closed sheet stays mounted with isOpen false.
  const [isOpen, setOpen] = useState<boolean>();
  return (
    <>
      <HeaderButton
        text={text}
        icon={icon}
        disabled={isOff?.(controls)}
        onClick={() => {
          // Runs before mayOpen is asked, and both get the controls of the same render: state set
          // by run is not yet visible in them.
          run?.(controls);
          // Without mayOpen the sheet opens at each press; if it answers false, only run has had
          // an effect.
          if (Sheet && (mayOpen?.(controls) ?? true)) setOpen(true);
        }}
      />
      {Sheet && isOpen !== undefined && (
        <SheetOnDemand>
          <Sheet {...controls} isOpen={isOpen} onClose={() => setOpen(false)} />
        </SheetOnDemand>
      )}
    </>
  );
}
