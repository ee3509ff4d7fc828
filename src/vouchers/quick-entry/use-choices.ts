import { useCallback, useMemo, useState } from 'react';
import { textOf } from '@/core/answers';
import { findById } from '@/core/record-id';
import { type RecordRead, useCatalogue } from '@/shared/reads';

export interface Choices<Row> {
  rows: readonly Row[];
  read: RecordRead<Row[]>;
  /** Puts a record first that was just created; a reading that began before may lack it. */
  add: (row: Row) => void;
}

/** A whole list to choose from, which grows while its form is open. */
export function useChoices<Row extends { id?: unknown }>(path: string): Choices<Row> {
  const read = useCatalogue<Row>(path);
  const [created, setCreated] = useState<readonly Row[]>([]);
  const rows = useMemo(() => {
    const others = (read.data ?? []).filter(({ id }) => !findById(created, id));
    return [...created, ...others];
  }, [read.data, created]);
  const add = useCallback(
    (row: Row) =>
      setCreated((rows) => [row, ...rows.filter(({ id }) => textOf(id) !== textOf(row.id))]),
    [],
  );
  return { rows, read, add };
}
