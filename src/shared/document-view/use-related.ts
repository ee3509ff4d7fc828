import { unwrapData } from '@/core/answers';
import { apiClient } from '@/core/api-client';
import { isRecord, type JsonRecord } from '@/core/json';
import { useLookup } from '../reads';
import type { DocumentDescription } from './document-description';

type Paths = ReturnType<NonNullable<DocumentDescription['related']>>;

const nothing: JsonRecord = {};

/**
 * The records at these paths, under the same names; one that cannot be read is missing. There are
 * none until all have come or failed.
 */
export function useRelated(paths: Paths = {}): JsonRecord | undefined {
  const wanted = Object.entries(paths).flatMap(([name, path]) => (path ? [{ name, path }] : []));
  const readAll = async (): Promise<JsonRecord> => {
    const read = wanted.map(async ({ name, path }) => {
      const answer = await apiClient.get(path).catch(() => undefined);
      return [name, unwrapData(answer)] as const;
    });
    return Object.fromEntries((await Promise.all(read)).filter(([, found]) => isRecord(found)));
  };
  const key = wanted.map(({ name, path }) => `${path}?${name}`).join('&');
  const found = useLookup(key, readAll, wanted.length > 0);
  return wanted.length > 0 ? found : nothing;
}
