import { useEffect, useMemo, useRef, useState } from 'react';
import { apiErrorText } from '@/core/failure-text';
import type { JsonRecord } from '@/core/json';
import { type RecordId, recordPath, sameId } from '@/core/record-id';
import { notify } from '../feedback';
import { pickVoucherRecord } from '../list/saved-record';
import { useRecord } from '../reads';

interface RecordToShow {
  /** Without an id, only the record in hand is shown. */
  id: RecordId | undefined;
  endpoint: string;
  isOpen: boolean;
  /** The row of a list, shown until its whole record is there. */
  inHand: JsonRecord | undefined;
  refreshKey: number;
  /** Begins the text of a failure: "Failed to load Sales Order details." */
  name: string;
}

export interface ShownRecord {
  record: JsonRecord | undefined;
  isWhole: boolean;
  isLoading: boolean;
  /** The service gave no record, not even a stored copy. */
  isMissing: boolean;
  again(): void;
}

export function useDocumentRecord(wanted: RecordToShow): ShownRecord {
  const { id, endpoint, isOpen, inHand, refreshKey, name } = wanted;
  const path = isOpen && id !== undefined ? recordPath(endpoint, id) : undefined;
  const { data, isReading, error, again } = useRecord(path);
  const found = useMemo(() => pickVoucherRecord(data), [data]);

  // What was read stays while the view closes, and when a later reading brings nothing.
  const [read, setRead] = useState<{ id: RecordId; record: JsonRecord }>();
  if (found && id !== undefined && found !== read?.record) setRead({ id, record: found });
  const whole = found ?? (sameId(read?.id, id) ? read?.record : undefined);

  const readWith = useRef(refreshKey);
  useEffect(() => {
    if (path !== undefined && readWith.current !== refreshKey) again();
    readWith.current = refreshKey;
  });

  useEffect(() => {
    if (!error) return;
    const text = `Failed to load ${name} details`;
    console.warn(`${text}:`, error);
    notify(apiErrorText(error, `${text}.`), { tone: 'danger', duration: 2000 });
  }, [error, name]);

  return {
    record: whole ?? inHand,
    isWhole: whole !== undefined || id === undefined,
    isLoading: isReading && !whole,
    isMissing: path !== undefined && !isReading && !found,
    again,
  };
}
