import { recordsIn, textOf, unwrapData } from '@/core/answers';
import type { QueryParams } from '@/core/api-types';
import { readCatalogue } from '@/core/catalogue';
import type { JsonRecord } from '@/core/json';
import { type Party, partyLabel, partyText } from '@/core/party';
import type { SearchableSelectOption } from './picker/options';
import { useLookup } from './reads';

/** Lists for fields to choose from, by name. One that cannot be read stays empty. */
export type ChoiceLists = Readonly<
  Record<string, () => Promise<readonly SearchableSelectOption[]>>
>;
export type Choices = Readonly<Record<string, readonly SearchableSelectOption[]>>;

/** The lists under `name`, which must be their own. While they are on their way there are none. */
export function useChoiceLists(name: string, lists: ChoiceLists = {}, isNeeded = true): Choices {
  const load = async (): Promise<Choices> => {
    const read = Object.entries(lists).map(async ([list, readList]) => {
      const choices = await readList().catch((error: unknown) => {
        console.warn(`Failed to load ${list} of ${name}:`, error);
        return [];
      });
      return [list, choices] as const;
    });
    return Object.fromEntries(await Promise.all(read));
  };
  return useLookup(`choices of ${name}`, load, isNeeded) ?? none;
}

const none: Choices = {};

/** The rows of a whole list, which older paths send under a name of their own. */
export function readRows<Row = JsonRecord>(
  path: string,
  ownName: string,
  query?: QueryParams,
): Promise<Row[]> {
  return readCatalogue(path, query, {
    rowsOf: (answer) => recordsIn(unwrapData(answer), ['', 'rows', ownName]) as Row[],
  });
}

/** All parties that the query names, to be chosen by name. */
export async function partyChoices(
  query: QueryParams = {},
  kind?: string,
  details: (party: Party) => Partial<SearchableSelectOption> = contactOf,
): Promise<SearchableSelectOption[]> {
  const parties = await readRows<Party>('parties', 'parties', query);
  return parties.map((party) => ({
    value: textOf(party.id),
    label: partyLabel(party, kind),
    ...details(party),
  }));
}

const contactOf = (party: Party) => ({
  sublabel: partyText(party, 'mobile') || partyText(party, 'gstin'),
});

export const codeOf = (party: Party) => ({ code: partyText(party, 'code') });
