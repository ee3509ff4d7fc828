import { useState } from 'react';
import { useApp } from '@/core/app-context';
import { financialYearChoices } from '@/core/financial-years';
import type { BookDay } from './book-day';
import { DueList } from './DueList';
import { duesLink } from './due-links';
import styles from './FirmFigures.module.css';
import { FirstSteps } from './FirstSteps';
import { type FigureName, hasNoVoucher, isTodo } from './figures';
import { MoneyTiles } from './MoneyTiles';
import { MonthChart } from './MonthChart';
import { TodoList } from './TodoList';
import { useFigures } from './use-figures';

interface FirmFiguresProps {
  /** Those that the user may see. */
  names: readonly FigureName[];
  on: BookDay;
}

const isMoney = (name: FigureName) => ['receivable', 'payable', 'bank', 'cash'].includes(name);

/** How the firm stands and what waits for the user, with a way into each matter. */
export function FirmFigures({ names, on }: FirmFiguresProps) {
  const { session } = useApp();
  const shown = useFigures(names);
  const { states, again } = shown;
  const isNew = financialYearChoices(session).years.length === 1 && hasNoVoucher(names, states);
  const [wasNew] = useState(isNew);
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
                count={receivable?.lateCount}
                allPath={duesLink(on, { report_type: 'Receivable', due_type: 'over_due' })}
                pathOf={(party) =>
                  duesLink(on, { report_type: 'Receivable', due_type: 'over_due' }, party)
                }
                none="No customer is overdue"
              />
            )}
            {names.includes('payable') && (
              <DueList
                title="To pay next"
                state={states.payable}
                again={() => again('payable')}
                parties={payable?.next}
                count={payable?.nextCount}
                allPath={duesLink(on, { report_type: 'Payable' })}
                pathOf={(party) => duesLink(on, { report_type: 'Payable' }, party)}
                none="Nothing is due within 7 days"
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
