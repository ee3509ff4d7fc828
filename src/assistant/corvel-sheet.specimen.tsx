/*
 * Draws one button that opens `CorvelSheet` and another in its footer that turns April into May.
 * Both the question and the working text are built from `month`, so a press in the open sheet
 * changes them together.
 */
import { useState } from 'react';
import { aiService } from './ai-service';
import { CorvelSheet } from './CorvelSheet';

/** A check of the books that can be turned to another month while it runs. */
export default function CorvelSheetSpecimen() {
  const [isOpen, setOpen] = useState(false);
  // Closing the sheet does not set this back, so a later opening asks about May.
  const [month, setMonth] = useState('April');
  return (
    <main>
      <button type="button" className="nv-button" onClick={() => setOpen(true)}>
        Check
      </button>
      <CorvelSheet
        isOpen={isOpen}
        onClose={() => setOpen(false)}
        title="Books of the Month"
        question={{ query: `Who was overdue in ${month}?` }}
        ask={aiService.askCopilot}
        working={`Reading the books of ${month}...`}
        failed="The books could not be checked."
        hasRefresh
        footer={
          <button type="button" className="nv-button" onClick={() => setMonth('May')}>
            May
          </button>
        }
      >
        {({ answer }) => <p>{answer}</p>}
      </CorvelSheet>
    </main>
  );
}
