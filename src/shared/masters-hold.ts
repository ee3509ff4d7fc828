import { apiClient } from '@/core/api-client';
import { timeSince } from '@/core/patience';

/** In which masters that were read hold, prices among them, whatever a colleague does. */
const longest = 60_000;

/**
 * Products tell their unit and their rates, parties their group: whoever changes one of them may change the others. The
 * last three are lists of parties and products again.
 */
const masters = new Set([
  'items',
  'parties',
  'categories',
  'units',
  'hsn',
  'groups',
  'taxes',
  'tax-classes',
  'expenses',
  'transports',
  'terms',
  'sales-zones',
  'users',
  'locations',
  'stock-journal',
  'customer',
  'supplier',
  'product',
]);

export function isMaster(path: string): boolean {
  return masters.has(path.replace(/[/?].*/, ''));
}

let writes = 0;

/** To be told of every write, by the paths that it has touched; an empty one means all. */
export function noteWrites(paths: readonly string[]): void {
  if (paths.some((path) => path === '' || isMaster(path))) writes += 1;
}

/** For a reading of masters that begins now: tells later whether it still holds. An old copy never does. */
export function mastersReadNow(): () => boolean {
  const [since, before, copies] = [Date.now(), writes, apiClient.copiesShown];
  return () => writes === before && apiClient.copiesShown === copies && timeSince(since) < longest;
}
