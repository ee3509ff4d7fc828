import { useQuery } from '@tanstack/react-query';
import { useId, useState } from 'react';
import { textOf, unwrapData } from '@/core/answers';
import { apiClient } from '@/core/api-client';
import { readCatalogue } from '@/core/catalogue';
import { describeApiError } from '@/core/failure-text';
import { recordOf } from '@/core/json';
import { blankIfZeroId } from '@/core/lookups/form-values';
import { type Party, partyText } from '@/core/party';
import { answerInTime } from '@/core/patience';
import { isSameText } from '@/core/typed-text';
import { wantsAnother } from '@/shared/form/already-there';
import { lostSaves } from '@/shared/form/record-save';
import { invalidate } from '@/shared/remembered';
import type { PartyKind } from './party-kinds';

/**
 * The code that the service proposes for a record without one. A save waits for its answer, and after some
 * seconds does without.
 */
export function usePartyCode({ category, codePrefix }: PartyKind, given: Party | null | undefined) {
  const opening = useId();
  const [isProposed] = useState(
    () => !blankIfZeroId(given?.id) && !textOf(given?.code) && !textOf(given?.party_code),
  );
  const [lostBefore] = useState(() => lostSaves('parties'));
  const { data, refetch } = useQuery({
    queryKey: ['party-code', opening],
    enabled: isProposed,
    gcTime: 0,
    queryFn: async () => {
      try {
        const params = { party_category: category };
        const answer = await answerInTime(
          apiClient.get('parties/next-code', params, { strict: true }),
        );
        return textOf(recordOf(unwrapData(answer)).party_code) || `${codePrefix}...`;
      } catch {
        return codePrefix + (100 + Math.floor(Math.random() * 900));
      }
    },
  });
  const isTaken = (failure: unknown) =>
    isProposed && Boolean(describeApiError(failure, '').fieldErrors.party_code);
  // After a save without an answer the code may be in use by this very party, under the name it had then.
  const isCertain = () => lostSaves('parties') === lostBefore;

  return {
    isProposed,
    shown: data ?? `${codePrefix}...`,
    settled: async () => data ?? (await refetch({ cancelRefetch: false })).data ?? '',
    /** The code may be in use by this very party. Under another one it would come in twice, so the user decides. */
    async resend(failure: unknown, sent: Party) {
      if (!isTaken(failure)) return undefined;
      const name = await nameUnder(sent.party_code, category);
      if (!name || (isCertain() && !isSameText(name, sent.party_name ?? ''))) return undefined;
      void invalidate('parties');
      const isAnother = await wantsAnother(`${name} has the code ${sent.party_code} by now.`);
      return isAnother && { ...sent, party_code: (await refetch()).data };
    },
    /** Here nobody can type another code when somebody else has taken this one meanwhile. */
    replaceTaken(failure: unknown) {
      if (isCertain() && isTaken(failure)) void refetch();
    },
  };
}

async function nameUnder(code: Party['party_code'], category: number): Promise<string> {
  const params = { party_category: category, search: code };
  const found = await readCatalogue<Party>('parties', params, { strict: true });
  const party = found.find((each) => partyText(each, 'code') === code);
  return party ? partyText(party, 'name') : '';
}
