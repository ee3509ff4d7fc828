import { useEffect, useMemo, useRef } from 'react';
import { firstFilled, textOf } from '@/core/answers';
import type { JsonRecord } from '@/core/json';
import { type ChoicesRead, joinedRead } from '../choice-lists';
import { useCatalogues } from '../reads';
import { type Option, type Told, told } from './fields';
import { withChosen } from './options';

/** A list of the service whose rows a form offers. */
export interface OfferedList<Values> {
  /** May follow from the entries: what is offered is read anew when it changes. */
  path: Told<Values, string>;
  /** Reads the rows behind the path, where its answer is no plain list. */
  read?: (path: string) => Promise<object[]>;
  /** The fields that may name a row; the first filled one counts. */
  names: readonly string[];
  /** Stands before the id of a row without a name: "Ledger". */
  noun: string;
  /** Begins the diagnostic line of a failed reading. */
  unread: string;
}

export type OfferedLists<Values, Name extends string> = Readonly<Record<Name, OfferedList<Values>>>;

export interface Offer {
  isLoading: boolean;
  /**
   * Values are ids as texts. The chosen one is among them even when the list has lost it, and at once when
   * its name is known.
   */
  options: (chosen?: string, name?: string) => readonly Option[];
}

interface OffersRead<Name extends string> {
  offers: Readonly<Record<Name, Offer>>;
  read: ChoicesRead;
}

/** What the lists offer. The answer stays the same object until one of them changes. */
export function useOfferedLists<Values, Name extends string>(
  lists: OfferedLists<Values, Name> | undefined,
  values: Values,
): OffersRead<Name> {
  const described = useMemo(() => Object.entries<OfferedList<Values>>(lists ?? {}), [lists]);
  const reads = useCatalogues<object>(
    described.map(([, { path, read }]) => ({ path: told(path, values), read })),
  );

  // The reads change with every answer, also with those of the other lists.
  const logged = useRef(new WeakSet<Error>());
  useEffect(() => {
    for (const [at, [, { unread }]] of described.entries()) {
      const error = reads[at]?.error;
      if (!error || logged.current.has(error)) continue;
      logged.current.add(error);
      console.warn(unread, error);
    }
  }, [described, reads]);

  return useMemo(() => {
    const offers = described.map(([name, list], at) => [name, offerOf(list, reads[at]?.data)]);
    return {
      offers: Object.fromEntries(offers) as Record<Name, Offer>,
      read: joinedRead(reads),
    };
  }, [described, reads]);
}

function offerOf(
  { names, noun }: Pick<OfferedList<never>, 'names' | 'noun'>,
  rows: readonly object[] | undefined,
): Offer {
  const unnamed = (id: string) => `${noun} #${id}`;
  const options = ((rows ?? []) as readonly JsonRecord[]).map((row) => {
    const value = textOf(row.id);
    return { value, label: firstFilled(row, names) || unnamed(value) };
  });
  return {
    isLoading: rows === undefined,
    options: (chosen = '', name = '') =>
      rows || name ? withChosen(options, chosen, name || unnamed(chosen)) : options,
  };
}
