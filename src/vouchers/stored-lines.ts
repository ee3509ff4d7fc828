import { firstFilledList, isRecord, type JsonRecord } from '@/core/json';

/** The lines of a voucher, under the first of these names that holds any; none where they cannot be read. */
export function storedLines(
  voucher: object,
  names: readonly string[],
): readonly JsonRecord[] | undefined {
  const lists = names.map((name) => (voucher as JsonRecord)[name]);
  const lines = firstFilledList(...lists);
  const isTold = lines.length > 0 || lists.some(Array.isArray);
  return isTold && lines.every(isRecord) ? lines : undefined;
}
