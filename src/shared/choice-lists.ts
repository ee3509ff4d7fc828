import { readCatalogue } from '@/core/catalogue';
import { type Party, partyLabel, partyText } from '@/core/party';
import type { SearchableSelectOption } from './picker/options';
import { useLookup } from './reads';

/** Lists for fields to choose from, by name. One that cannot be read stays empty. */
export type ChoiceLists<Choice> = Readonly<Record<string, () => Promise<readonly Choice[]>>>;
export type Choices<Choice> = Readonly<Record<string, readonly Choice[]>>;

/** The lists under `name`, which must be their own. While they are on their way there are none. */
export function useChoiceLists<Choice>(
  name: string,
  lists: ChoiceLists<Choice> = {},
  isNeeded = true,
): Choices<Choice> {
  const load = async (): Promise<Choices<Choice>> => {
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

const none: Choices<never> = {};

/** All parties of these categories, or of any, to be chosen by name. */
export async function partyChoices(
  categories?: string,
  kind?: string,
): Promise<SearchableSelectOption[]> {
  const parties = await readCatalogue<Party>('parties', { party_category: categories });
  return parties.map((party) => ({
    value: party.id ?? '',
    label: partyLabel(party, kind),
    sublabel: partyText(party, 'mobile') || partyText(party, 'gstin'),
  }));
}
