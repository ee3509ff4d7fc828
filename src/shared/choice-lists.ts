import { useMemo } from 'react';
import { recordsIn, unwrapData } from '@/core/answers';
import type { QueryParams } from '@/core/api-types';
import { readCatalogue } from '@/core/catalogue';
import type { JsonRecord } from '@/core/json';
import { type Party, partyOption, partyText } from '@/core/party';
import { isRefused } from '@/core/request-failures';
import { mastersReadNow } from './masters-hold';
import type { SearchableSelectOption } from './picker/options';
import { type RecordRead, useLookupRead } from './reads';

/** Lists for fields to choose from, by name. One that cannot be read stays empty. */
export type ChoiceLists = Readonly<
  Record<string, () => Promise<readonly SearchableSelectOption[]>>
>;
export type Choices = Readonly<Record<string, readonly SearchableSelectOption[]>>;

/** Of all lists together: `error` tells of any that could not be read. */
export type ChoicesRead = Pick<RecordRead<unknown>, 'isLoading' | 'error' | 'again'>;

/** Several lists as one: another try repeats those that failed. */
export function joinedRead(reads: readonly RecordRead<unknown>[]): ChoicesRead {
  const failed = reads.filter(({ error }) => error);
  return {
    isLoading: failed.some(({ isReading }) => isReading),
    error: foremost(failed.map(({ error }) => error)),
    again() {
      for (const read of failed) read.again();
    },
  };
}

/** What was refused is told only where nothing else is worth another try. */
function foremost(errors: readonly (Error | null)[]): Error | null {
  return errors.find((error) => !isRefused(error)) ?? errors[0] ?? null;
}

/** The lists under `name`, which must be their own. While they are on their way there are none. */
export function useChoiceLists(
  name: string,
  lists: ChoiceLists = {},
  isNeeded = true,
): { lists: Choices; read: ChoicesRead } {
  const load = async () => {
    const holds = mastersReadNow();
    const errors: Error[] = [];
    const read = Object.entries(lists).map(async ([list, readList]) => {
      const choices = await readList().catch((failure: Error) => {
        console.warn(`Failed to load ${list} of ${name}:`, failure);
        errors.push(failure);
        return [];
      });
      return [list, choices] as const;
    });
    const choices: Choices = Object.fromEntries(await Promise.all(read));
    return { choices, error: foremost(errors), holds };
  };
  const { data, isLoading, isFetching, refetch } = useLookupRead(
    `choices of ${name}`,
    load,
    isNeeded,
    ({ error, holds }) => !error && holds(),
  );
  const { choices = none, error = null } = data ?? {};
  const isReading = isLoading || (isFetching && error !== null);
  const read = useMemo(
    () => ({ isLoading: isReading, error, again: () => void refetch() }),
    [isReading, error, refetch],
  );
  return { lists: choices, read };
}

const none: Choices = {};

/** The rows of a whole list, which older paths send under a name of their own. */
export function readRows<Row = JsonRecord>(path: string, query?: QueryParams): Promise<Row[]> {
  const places = ['', 'rows', 'data', 'items', path.replaceAll('-', '_')];
  return readCatalogue(path, query, {
    needsAnswer: true,
    rowsOf: (answer) => recordsIn(unwrapData(answer), places) as Row[],
  });
}

/** All parties that the query names, to be chosen by name. */
export async function partyChoices(
  query: QueryParams = {},
  kind?: string,
  details: (party: Party) => Partial<SearchableSelectOption> = contactOf,
): Promise<SearchableSelectOption[]> {
  const parties = await readRows<Party>('parties', query);
  return parties.map((party) => ({
    ...partyOption(party, kind),
    ...details(party),
  }));
}

const contactOf = (party: Party) => ({
  sublabel: partyText(party, 'mobile') || partyText(party, 'gstin'),
});

export const codeOf = (party: Party) => ({ code: partyText(party, 'code') });
