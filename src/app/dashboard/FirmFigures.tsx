/*
 * Reads the named figures once and hands the same result to the tiles, the lists and the chart. A
 * second try asked for in one piece therefore shows wherever the same figure is used. Each piece
 * appears only if a name it needs is among those given. A firm that proves to be new gets its
 * first steps instead of figures full of noughts.
 */
import { useState } from 'react';
import { useApp } from '@/core/app-context';
import { financialYearChoices } from '@/core/financial-years';
import type { BookDay } from './book-day';
import { DueList } from './DueList';
import { duesLink } from './due-links';
import styles from './FirmFigures.module.css';
import { FirstSteps } from './FirstSteps';
import { days, dueText } from './figure-words';
import { type FigureName, hasNoVoucher } from './figures';
import { MoneyTiles } from './MoneyTiles';
import { MonthChart } from './MonthChart';
import { TodoList } from './TodoList';
import { isTodo } from './todos';
import { useFigures } from './use-figures';

interface FirmFiguresProps {
  /** Those that the user may see. */
  names: readonly FigureName[];
  on: BookDay;
}

/**
 * Shared by the link to the whole list and the links to single parties, so that both open the same
 * kind of report.
 */
const overdue = { report_type: 'Receivable', due_type: 'over_due' } as const;

/**
 * One of these is enough to draw the row of tiles, which then picks out its own by name.
 */
const isMoney = (name: FigureName) => ['receivable', 'payable', 'bank', 'cash'].includes(name);

/** How the firm stands and what waits for the user, with a way into each matter. */
export function FirmFigures({ names, on }: FirmFiguresProps) {
  const { session } = useApp();
  const shown = useFigures(names);
  const { states, again } = shown;
  // Both must hold: a single financial year to choose from, and figures that show no voucher.
  const isNew = financialYearChoices(session).years.length === 1 && hasNoVoucher(names, states);
  // Keeps the answer of the first render, since useState ignores later values. A firm known as new
  // from the start never gets the figures drawn. One that proves new only after the reads already
  // has them on screen, so they stay there, inert, and the first steps join them.
  const [wasNew] = useState(isNew);
  // Undefined until there is a figure. DueList tells that from an empty list, and says that there
  // are none only for the latter.
  const [receivable, payable] = [states.receivable.figure?.value, states.payable.figure?.value];
  return (
    <div className={styles.area}>
      {!(isNew && wasNew) && (
        <div className={styles.figures} inert={isNew}>
          {names.some(isMoney) && <MoneyTiles shown={shown} on={on} />}
          <div className={styles.cards}>
            {names.includes('receivable') && (
              <DueList
                title="Overdue customers"
                state={states.receivable}
                again={() => again('receivable')}
                parties={receivable?.late}
                all={receivable && { count: receivable.lateCount, path: duesLink(on, overdue) }}
                pathOf={(party) => duesLink(on, overdue, party)}
                whenOf={days}
                none="No customer is overdue"
              />
            )}
            {names.includes('payable') && (
              <DueList
                title="To pay next"
                state={states.payable}
                again={() => again('payable')}
                parties={payable?.next}
                pathOf={(party) => {
                  // Days count from the due day onwards: 3 means three days late and opens the
                  // overdue bills. At 0 or below the party is not late, and the overdue report
                  // would not fit, so all its bills are asked for.
                  const due_type = party.days > 0 ? 'over_due' : 'all';
                  return duesLink(on, { report_type: 'Payable', due_type }, party);
                }}
                whenOf={(sinceDue) => dueText(sinceDue, on)}
                none="Nothing is due in the next 7 days"
              />
            )}
            {names.some(isTodo) && <TodoList shown={shown} />}
            {(names.includes('sales') || names.includes('purchase')) && (
              <MonthChart shown={shown} on={on} />
            )}
          </div>
        </div>
      )}
      {isNew && <FirstSteps />}
    </div>
  );
}
