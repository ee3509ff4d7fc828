/*
 * Searches the masters for the name on the bill and links the record that is picked. The text
 * passes through a pause into the query key, and the results become buttons. A click runs `link`
 * through the guard, which has the service store the link; the whole corrected bill then goes to
 * `onCorrected` before the sheet closes. Whether a `line` is given decides the first text, the
 * search, the link call and the title alike.
 */
import { IonSpinner } from '@ionic/react';
import { keepPreviousData, useQuery } from '@tanstack/react-query';
import { useId, useState } from 'react';
import { textOf } from '@/core/answers';
import type { RecordId } from '@/core/record-id';
import { FailedRead } from '@/shared/FailedRead';
import { FormSheet } from '@/shared/form/FormSheet';
import { useSettled } from '@/shared/use-settled';
import { aiService } from '../ai-service';
import styles from './bill-scanner.module.css';
import { type CorrectionProps, corrected, useCorrectionGuard } from './correction';

const typingPause = 250;

/** Finds the supplier or the product in the masters that the bill means. */
export function LinkSheet({ isOpen, onClose, draft, line, onCorrected }: CorrectionProps) {
  const { draftId } = draft;
  const isItem = line !== undefined;
  const [text, setText] = useState(() => textOf(isItem ? line.item_name : draft.supplierName));
  // Composed and decomposed forms of a letter such as "é" become one text, and outer blanks go, so
  // neither starts another search.
  const wanted = text.trim().normalize('NFC');
  const settled = useSettled(wanted, typingPause);
  // `useId` keeps the results to this mounted sheet. With `gcTime` at 0 they are dropped once the
  // text moves on, so returning to an earlier text asks the service again.
  const { data, error, isFetching, refetch } = useQuery({
    queryKey: ['corvel', useId(), settled],
    queryFn: () => (isItem ? aiService.searchItems(settled) : aiService.searchSuppliers(settled)),
    enabled: isOpen,
    gcTime: 0,
    staleTime: Number.POSITIVE_INFINITY,
    // Those found before stay in sight until the next ones are there.
    placeholderData: keepPreviousData,
  });
  // During the typing pause no fetch runs yet. Without the comparison, "No records found" could
  // show for a text that nobody has searched.
  const isSearching = isFetching || wanted !== settled;
  const found = !error && Array.isArray(data?.results) ? data.results : [];
  const guard = useCorrectionGuard(isOpen, 'Failed to link record.');

  // Returns the closing steps instead of running them. `corrected` throws when the answer holds no
  // bill, so a failed link reaches neither `onCorrected` nor `onClose`.
  const link = (id: RecordId) => async () => {
    if (!textOf(draftId)) return undefined;
    const bill = await corrected(
      isItem
        ? aiService.linkItem(draftId, line.item_index, id)
        : aiService.linkSupplier(draftId, id),
    );
    return () => {
      onCorrected(bill);
      onClose();
    };
  };
  return (
    <FormSheet
      isOpen={isOpen}
      title={isItem ? 'Link Existing Item' : 'Link Existing Supplier'}
      onClose={onClose}
      guard={guard}
    >
      <div className={styles.correction}>
        <div className={styles.search}>
          <input
            type="search"
            className="nv-input"
            aria-label="Search"
            placeholder="Type to search..."
            value={text}
            // The name on the bill gives way to what is typed.
            onFocus={({ currentTarget }) => currentTarget.select()}
            onChange={({ currentTarget }) => setText(currentTarget.value)}
          />
          {isSearching && <IonSpinner name="circular" aria-label="Searching" />}
        </div>
        {!error && !isSearching && found.length === 0 && (
          <p className={styles.nothing}>No records found</p>
        )}
        {error && !isFetching && (
          <FailedRead error={error} again={() => void refetch()}>
            The masters could not be searched.
          </FailedRead>
        )}
        <ul className={styles.found}>
          {found.map(({ id, text: label }) => (
            <li key={id}>
              <button type="button" onClick={({ detail }) => detail < 2 && guard.run(link(id))}>
                {label}
              </button>
            </li>
          ))}
        </ul>
      </div>
    </FormSheet>
  );
}
