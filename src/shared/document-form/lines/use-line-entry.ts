import { useRef, useState } from 'react';
import { isFilled, textOf, unwrapData } from '@/core/answers';
import { apiClient } from '@/core/api-client';
import { isRecord, recordOf } from '@/core/json';
import { answerInTime } from '@/core/patience';
import { type Item, itemName } from '@/core/product';
import { recordPath } from '@/core/record-id';
import { stockEffect } from '@/core/stock-effect';
import { createdRecord, goOnFromCreated } from '../../form/created-record';
import type { CustomFieldProps } from '../../form/fields';
import { keepSelected } from '../../keys/figures';
import { newestWork } from '../../newest-work';
import type { RecordRead } from '../../reads';
import { productList } from '../use-document-reads';
import { withLaterAnswer } from './line-entry';

/** How the entries of a line follow what the user does. */
interface LineRules<Entry> {
  start: () => Entry;
  change: <Key extends keyof Entry>(entry: Entry, key: Key, value: Entry[Key]) => Entry;
  /** Takes another product; one that was just created may come with another price. */
  choose: (entry: Entry, item: Item, isCreated: boolean) => Entry;
  /** Whether the product's own record has to be read, for what the list does not tell. */
  readsAgain: (item: Item) => boolean;
  /** The list that products are chosen from. While it is read anew, it may still tell a former price. */
  products: Pick<RecordRead<unknown>, 'isReading' | 'error'> | undefined;
  /** The line moves lots: without its product's stock effect nobody knows whether it needs any. */
  movesLots: boolean;
}

/** The entries of one line, and the reads about its product that a save has to wait for. */
export function useLineEntry<Entry extends { item_id: string; stock_eff?: number | undefined }>(
  rules: LineRules<Entry>,
) {
  const [entry, setEntry] = useState(rules.start);
  const [reads] = useState(newestWork);
  const latest = useRef(entry);
  const keep = (next: Entry) => {
    latest.current = next;
    setEntry(next);
  };

  const change: CustomFieldProps<Entry>['change'] = (key, value) =>
    keep(rules.change(latest.current, key, value));

  const readChosen = useRef(() => {});

  const choose = (item: Item, isCreated = false) => {
    // What was agreed on for a product stays when it is chosen again.
    if (latest.current.item_id === textOf(item.id)) return;
    reads.drop();
    const before = latest.current;
    const chosen = rules.choose(before, item, isCreated);
    keep(chosen);
    readChosen.current = () =>
      reads.run(readProduct(item), (whole) => {
        const answered = rules.choose(before, whole, isCreated);
        keepSelected(() => keep(withLaterAnswer(chosen, latest.current, answered)));
      });
    const { isReading = false, error = null } = rules.products ?? {};
    if (isReading || error || rules.readsAgain(item)) readChosen.current();
  };

  const takeCreated = (saved: Item) => {
    reads.run(createdRecord(productList, saved, itemName), (item) => {
      if (!item) return;
      choose(item, true);
      goOnFromCreated('qty');
    });
  };

  const settled = async () => {
    await reads.settled();
    if (rules.movesLots && latest.current.stock_eff === undefined) {
      // The product could not be read before.
      readChosen.current();
      await reads.settled();
    }
    return latest.current;
  };
  return { entry, change, choose, takeCreated, settled };
}

/** What the list tells of a product stands where its own record is silent, or alone when that fails. */
export async function readProduct(item: Item): Promise<Item> {
  try {
    const path = recordPath(productList.path, textOf(item.id));
    const answer = unwrapData(await answerInTime(apiClient.get(path, {}, { strict: true })));
    const record = [recordOf(answer).item, answer].find(isRecord);
    if (!record) return item;
    const told = Object.entries(record).filter(([, value]) => isFilled(value));
    const whole: Item = { ...item, ...Object.fromEntries(told) };
    return { ...whole, stock_eff: whole.stock_eff ?? stockEffect.quantity };
  } catch {
    return item;
  }
}
