import { Link } from 'react-router';
import { FigureCard } from './FigureCard';
import type { FigureState } from './figure-run';
import type { PartyDues } from './figure-sums';
import { wholeRupees } from './figure-words';
import { ReadAgain } from './ReadAgain';
import styles from './Rows.module.css';
import { WideLink } from './WideLink';

interface DueListProps {
  title: string;
  state: FigureState<unknown>;
  again: () => void;
  parties: readonly PartyDues[] | undefined;
  /** The way to those for whom there is no room. */
  all?: { count: number; path: string } | undefined;
  pathOf: (party: PartyDues) => string;
  /** In words, when a party's dues were due or will be. */
  whenOf: (days: number) => string;
  /** When there are none. */
  none: string;
}

/** The parties whose dues matter most, with a way to the bills of each. */
export function DueList(props: DueListProps) {
  const { title, state, again, parties, all, pathOf, whenOf, none } = props;
  const { status } = state;
  const isMore = status !== 'failed' && all && all.count > (parties?.length ?? 0);
  return (
    <FigureCard
      title={title}
      aside={
        <>
          {isMore && <Link to={all.path}>All {all.count}</Link>}
          <ReadAgain name={title} state={state} again={again} />
        </>
      }
    >
      <ul
        className={styles.dues}
        aria-busy={status === 'waiting'}
        data-pale={status !== 'read' || undefined}
      >
        {parties?.map((party) => (
          <li key={`${party.id} ${party.days > 0}`} className={styles.row}>
            <WideLink to={pathOf(party)}>{party.name}</WideLink>
            <small data-late={party.days > 0 || undefined}>{whenOf(party.days)}</small>
            <strong>{wholeRupees(party.amount)}</strong>
          </li>
        ))}
        {parties?.length === 0 && <li className={styles.instead}>{none}</li>}
      </ul>
    </FigureCard>
  );
}
