import { useEffect, useEffectEvent, useLayoutEffect, useSyncExternalStore } from 'react';
import { apiClient } from '@/core/api-client';
import { useApp } from '@/core/app-context';
import { anywhere, useInvalidated } from '@/shared/remembered';
import { onUse } from '../on-use';
import { bookDay } from './book-day';
import { type FigureCopies, FigureRun, type FigureStates, type KeptFigure } from './figure-run';
import { type FigureName, type Figures, figureSources } from './figures';

declare const __APP_VERSION__: string;

export interface ShownFigures {
  /** Those that this user sees. */
  names: readonly FigureName[];
  states: FigureStates<Figures>;
  again: (name: FigureName) => void;
}

/** What is under way when the screen is left goes on, and is there when it is opened again. */
let latest: { books: string; run: FigureRun<Figures> } | undefined;

/** The figures of the open books, as long as a screen shows them. */
export function useFigures(names: readonly FigureName[]): ShownFigures {
  const { session } = useApp();
  const { userId, firmId, financialYear } = session;
  const run = runOf(`${userId}/${firmId}/${financialYear}`);
  const states = useSyncExternalStore(run.subscribe, run.states);
  const listed = names.join();

  const open = useEffectEvent(() => run.open(names, bookDay(session)));
  const look = useEffectEvent(() => run.look(bookDay(session)));
  // biome-ignore lint/correctness/useExhaustiveDependencies: other names count, not another list of them.
  useLayoutEffect(() => {
    open();
    return run.leave;
  }, [run, listed]);
  useEffect(() => {
    const stopLooking = onUse(() => look());
    // Whatever could not be read without a connection gets another try.
    const onBack = () => open();
    addEventListener('app-network-online', onBack);
    return () => {
      stopLooking();
      removeEventListener('app-network-online', onBack);
    };
  }, []);
  useInvalidated(anywhere, run.renew);
  return { names, states, again: run.again };
}

function runOf(booksOfUser: string): FigureRun<Figures> {
  const books = `${apiClient.users}/${booksOfUser}`;
  if (latest?.books !== books) {
    latest = { books, run: new FigureRun(figureSources, copiesOf(booksOfUser)) };
  }
  return latest.run;
}

/** Another version of the client may keep them in another shape. */
function copiesOf(books: string): FigureCopies<Figures> {
  const placeOf = (name: FigureName) => `dashboard/${__APP_VERSION__}/${books}/${name}`;
  return {
    read: <Name extends FigureName>(name: Name) =>
      (apiClient.getCachedData(placeOf(name)) ?? undefined) as
        | KeptFigure<Figures[Name]>
        | undefined,
    write: (name, kept) => apiClient.setCachedData(placeOf(name), kept),
  };
}
