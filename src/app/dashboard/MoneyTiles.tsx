/*
 * Draws up to four tiles from the shared figures, each with a link to the report behind its
 * amount. What differs between them, such as the overdue part or the number of accounts, is passed
 * in as children. Waiting, failure and long amounts are handled in one place for all four. A tile
 * whose read failed offers another try in place of those details.
 */
import type { ReactNode } from 'react';
import type { BookDay } from './book-day';
import { duesLink } from './due-links';
import type { FigureState } from './figure-run';
import { days, wholeRupees } from './figure-words';
import { periodOf, reportPaths } from './figures';
import styles from './MoneyTiles.module.css';
import { ReadAgain } from './ReadAgain';
import type { ShownFigures } from './use-figures';
import { WideLink } from './WideLink';

interface MoneyTilesProps {
  shown: ShownFigures;
  on: BookDay;
}

/** What is owed to the firm and by it, and what it has. */
export function MoneyTiles({ shown: { names, states, again }, on }: MoneyTilesProps) {
  // Taken for all four before any name is checked; the names alone decide which tiles appear.
  const { receivable, payable, bank, cash } = states;
  const [toReceive, toPay] = [receivable.figure?.value, payable.figure?.value];
  // Undefined without a figure, and told only from two accounts on, as a single one goes without
  // saying.
  const accounts = bank.figure?.value.accounts;
  // Used for bank and cash alike, so that both reports open on the same period. The dues get their
  // links from duesLink instead.
  const period = new URLSearchParams(periodOf(on));
  return (
    <div className={styles.tiles}>
      {names.includes('receivable') && (
        <Tile
          title="To receive"
          path={duesLink(on, { report_type: 'Receivable' })}
          amount={toReceive?.total}
          state={receivable}
          again={() => again('receivable')}
        >
          <Overdue amount={toReceive?.overdue} />
          {toReceive && toReceive.oldest > 0 && <small>oldest {days(toReceive.oldest)}</small>}
        </Tile>
      )}
      {names.includes('payable') && (
        <Tile
          title="To pay"
          path={duesLink(on, { report_type: 'Payable' })}
          amount={toPay?.total}
          state={payable}
          again={() => again('payable')}
        >
          <Overdue amount={toPay?.overdue} />
          {toPay && toPay.soon > 0 && <small>{wholeRupees(toPay.soon)} next 7 days</small>}
        </Tile>
      )}
      {names.includes('bank') && (
        <Tile
          title="Bank"
          path={`${reportPaths.bank}?${period}`}
          amount={bank.figure?.value.balance}
          state={bank}
          again={() => again('bank')}
        >
          {accounts !== undefined && accounts > 1 && <small>{accounts} accounts</small>}
        </Tile>
      )}
      {names.includes('cash') && (
        <Tile
          title="Cash"
          path={`${reportPaths.cash}?${period}`}
          amount={cash.figure?.value.balance}
          state={cash}
          again={() => again('cash')}
        />
      )}
    </div>
  );
}

interface TileProps {
  title: string;
  path: string;
  /**
   * Undefined while there is no figure. A 0 is an amount like any other and is shown.
   */
  amount: number | undefined;
  /**
   * The type of the value is left open, because the tile looks only at the status and gets its
   * amount separately.
   */
  state: FigureState<unknown>;
  again: () => void;
  /**
   * Not shown when the read has failed, even if an earlier amount is still there.
   */
  children?: ReactNode;
}

/** Characters of an amount that a narrow tile has room for at its full size: ₹99,99,99,999 has one more. */
const longest = 12;

/** The whole tile is the link. */
function Tile({ title, path, amount, state, again, children }: TileProps) {
  const { status } = state;
  // Empty without an amount. While waiting, the empty element is drawn all the same; after a
  // failure without an amount it is left out. ₹12,34,568 has 10 characters and keeps the full
  // size, while ₹99,99,99,999 has 13 and is marked as long.
  const text = amount === undefined ? '' : wholeRupees(amount);
  return (
    <section
      className={styles.tile}
      data-pale={status !== 'read' || undefined}
      aria-busy={status === 'waiting'}
    >
      <h2>
        <WideLink to={path}>{title}</WideLink>
      </h2>
      {(text || status === 'waiting') && (
        <strong data-long={text.length > longest || undefined}>{text}</strong>
      )}
      {status === 'failed' ? <ReadAgain name={title} state={state} again={again} /> : children}
    </section>
  );
}

/**
 * The default stands in for a figure that is not there yet, so a missing amount and a nought both
 * show nothing.
 */
function Overdue({ amount = 0 }: { amount: number | undefined }) {
  return amount > 0 ? (
    <small>
      <span className={styles.overdue}>{wholeRupees(amount)}</span> overdue
    </small>
  ) : null;
}
