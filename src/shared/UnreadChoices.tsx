import type { ChoicesRead } from './choice-lists';
import { FailedRead } from './FailedRead';

/** Stands over fields that lack some of their choices. */
export function UnreadChoices({ read: { error, isLoading, again } }: { read: ChoicesRead }) {
  if (!error || isLoading) return null;
  return (
    <FailedRead error={error} again={again}>
      Some of the choices could not be read.
    </FailedRead>
  );
}
