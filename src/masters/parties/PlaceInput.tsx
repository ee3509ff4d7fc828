import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { searchDistricts, searchVillages } from '@/core/lookups/places';
import type { RecordId } from '@/core/record-id';
import { finding, isSameText } from '@/core/typed-text';
import type { TextInputProps } from '@/shared/form/controls';
import { SuggestInput } from '@/shared/form/SuggestInput';
import { useSettled } from '@/shared/use-settled';

interface PlaceInputProps extends TextInputProps {
  kind: 'district' | 'village';
  stateId: RecordId;
  countryId?: RecordId;
  /** Offered where the service knows no places of the state. */
  fallback?: readonly string[];
}

const searches = {
  district: searchDistricts,
  village: (stateId: RecordId, text: string, countryId?: RecordId) =>
    searchVillages(stateId, text, 1, 25, countryId),
};

/** A district or a village: the service's names are offered, any other can be typed. */
export function PlaceInput({ kind, stateId, countryId, fallback = [], ...input }: PlaceInputProps) {
  const [isOpen, setOpen] = useState(false);
  const text = useSettled(input.value.trim(), 250);
  const place = `${kind} ${countryId ?? ''} ${stateId}`;
  const search = (search: string) => ({
    queryKey: ['places', place, search],
    queryFn: () => searches[kind](stateId, search, countryId),
  });
  const { data: known } = useQuery({ ...search(''), enabled: stateId !== '' });
  const { data: found = [] } = useQuery({
    ...search(text),
    enabled: stateId !== '' && isOpen && text !== '',
    // While the next letters are on their way the names stay, but never those of another state.
    placeholderData: (names, query) => (query?.queryKey[1] === place ? names : undefined),
  });
  const first = known?.length === 0 ? fallback : (known ?? []);
  return (
    <SuggestInput
      {...input}
      suggestions={namesLike([...new Set([...found, ...first])], input.value)}
      onOpenChange={setOpen}
    />
  );
}

/** The names that hold the typed text and say more than it. */
function namesLike(names: readonly string[], typed: string): readonly string[] {
  const isFound = finding(typed);
  return names.filter((name) => isFound([name]) && !isSameText(name, typed));
}
