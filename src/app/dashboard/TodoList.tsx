import { FigureCard } from './FigureCard';
import { ReadAgain } from './ReadAgain';
import styles from './Rows.module.css';
import { isTodo, todos } from './todos';
import type { ShownFigures } from './use-figures';
import { WideLink } from './WideLink';

/** What waits for the user. The ways there stand before it is known how much it is. */
export function TodoList({ shown: { names, states, again } }: { shown: ShownFigures }) {
  const listed = names.filter(isTodo);
  return (
    <FigureCard title="To do">
      <ul className={styles.rows}>
        {listed.map((name) => {
          const { text, path } = todos[name];
          const state = states[name];
          // Undefined until a first figure is there, which differs from a count of 0. An older
          // count stays, pale, during a new reading or after a failure.
          const count = state.figure?.value;
          return (
            <li key={name} className={styles.row} aria-busy={state.status === 'waiting'}>
              <WideLink to={path}>{text}</WideLink>
              <ReadAgain name={text} state={state} again={() => again(name)} />
              {(count !== undefined || state.status === 'waiting') && (
                <strong
                  data-pale={state.status !== 'read' || undefined}
                  data-nothing={count === 0 || undefined}
                >
                  {count}
                </strong>
              )}
            </li>
          );
        })}
      </ul>
    </FigureCard>
  );
}
