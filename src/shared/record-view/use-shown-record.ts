import { useEffect, useMemo, useRef, useState } from 'react';
import { useParams } from 'react-router';
import { firstFilled } from '@/core/answers';
import { apiErrorText } from '@/core/failure-text';
import type { JsonRecord } from '@/core/json';
import { type RecordId, recordPath, sameId } from '@/core/record-id';
import { pickVoucherRecord } from '@/core/saved-voucher';
import { notify } from '../feedback';
import { useRecord } from '../reads';

interface RecordToShow {
  endpoint: string;
  isOpen: boolean;
  /** The row of a list, shown until its whole record is there. Without a row the path names the record. */
  inHand: JsonRecord | undefined;
  refreshKey: number;
  /** Begins the text of a failure: "Failed to load Sales Order details." */
  name: string;
  /** Takes the record out of an answer that is no usual one. */
  pick?: ((answer: unknown) => JsonRecord | null) | undefined;
  /** Fields in which a single read may say less than the row did. */
  fromRow?: readonly string[] | undefined;
}

export interface ShownRecord {
  /** Without an id, only the record in hand is shown. */
  id: RecordId | undefined;
  record: JsonRecord | undefined;
  isWhole: boolean;
  isLoading: boolean;
  /** The service gave no record, not even a stored copy. */
  isMissing: boolean;
  again(): void;
}

export function useShownRecord(wanted: RecordToShow): ShownRecord {
  const { endpoint, isOpen, inHand, refreshKey, name, fromRow } = wanted;
  const { pick = pickVoucherRecord } = wanted;
  const { id: idOfPath } = useParams();
  const id = (inHand?.id as RecordId | null | undefined) ?? idOfPath;
  const path = isOpen && id !== undefined ? recordPath(endpoint, id) : undefined;
  const { data, isReading, error, again } = useRecord(path);
  const found = useMemo(() => pick(data), [pick, data]);

  // What was read stays while the view closes, and when a later reading brings nothing.
  const [read, setRead] = useState<{ id: RecordId; record: JsonRecord }>();
  if (found && id !== undefined) {
    if (found !== read?.record) setRead({ id, record: found });
  } else if (read && !sameId(read.id, id)) {
    // Whoever comes back to it may have changed it meanwhile.
    setRead(undefined);
  }
  const whole = found ?? (sameId(read?.id, id) ? read?.record : undefined);
  const record = useMemo(
    () => (whole && inHand && fromRow ? filledFrom(inHand, whole, fromRow) : (whole ?? inHand)),
    [whole, inHand, fromRow],
  );

  useReadAgain(refreshKey, () => path !== undefined && again());

  useEffect(() => {
    if (!error) return;
    const text = `Failed to load ${name} details`;
    console.warn(`${text}:`, error);
    notify(apiErrorText(error, `${text}.`), { tone: 'danger', duration: 2000 });
  }, [error, name]);

  return {
    id,
    record,
    isWhole: whole !== undefined || id === undefined,
    isLoading: isReading && !whole,
    isMissing: path !== undefined && !isReading && !found,
    again,
  };
}

/** For a list that counts its changes in the refresh key. */
export function useReadAgain(refreshKey: number, again: () => void): void {
  const readWith = useRef(refreshKey);
  useEffect(() => {
    if (readWith.current !== refreshKey) again();
    readWith.current = refreshKey;
  });
}

function filledFrom(row: JsonRecord, whole: JsonRecord, fields: readonly string[]): JsonRecord {
  const lacking = fields.filter((field) => !firstFilled(whole, [field]));
  return { ...whole, ...Object.fromEntries(lacking.map((field) => [field, row[field]])) };
}
