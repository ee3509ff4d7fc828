/*
 * Lays out a product picker and an entry form next to the records that the chosen product already
 * has. What can be entered and how a record reads as text come from `records`, so one sheet serves
 * several kinds of record. `useProductRecords` supplies the entries, the rows and the id of the
 * record being edited, and both halves of the sheet work on that one object. Choosing a product
 * clears the form, and saving is held back while `canSave` is false.
 */
import { IonSpinner } from '@ionic/react';
import { createOutline, trashOutline } from 'ionicons/icons';
import { textOf } from '@/core/answers';
import { type Item, itemName } from '@/core/product';
import { FailedRead } from '@/shared/FailedRead';
import { FormColumns } from '@/shared/form/FormColumns';
import { FormFields, FormSection } from '@/shared/form/FormFields';
import { FormSheet } from '@/shared/form/FormSheet';
import { IconButton } from '@/shared/IconButton';
import type { ListDialogProps } from '@/shared/list/list-description';
import { SearchableSelect } from '@/shared/picker/SearchableSelect';
import { useFailureLog } from '@/shared/reads';
import styles from './ProductRecordsSheet.module.css';
import type { ProductRecord, ProductRecords } from './product-records';
import type { ProductChoice } from './use-product-choice';
import { useProductRecords } from './use-product-records';

/**
 * The dialog's own `record` is left out, because the product comes in through `choice`, and two
 * sources could disagree.
 */
interface ProductRecordsSheetProps<Entry extends object, Row extends ProductRecord>
  extends Omit<ListDialogProps<Item>, 'record'> {
  records: ProductRecords<Entry, Row>;
  choice: ProductChoice;
  /** No: what the product asks of its records is still being read. */
  canSave?: boolean;
}

/** Takes one record of a product after the other, and shows those that it has. */
export function ProductRecordsSheet<Entry extends object, Row extends ProductRecord>({
  isOpen,
  onClose,
  list,
  records,
  choice,
  canSave = true,
}: ProductRecordsSheetProps<Entry, Row>) {
  const { products, id, item } = choice;
  const { title, texts } = records;
  useFailureLog(texts.unreadProducts, products.error);
  const form = useProductRecords(records, id, { isOpen, list });
  const { editedId } = form;
  // Blank as long as the item is not known. The title then stands without a product, and the
  // picker falls back on the id, as in "Item #12".
  const name = itemName(item);

  // The form is cleared along with the choice, so that entries begun for one product are not saved
  // under the next.
  const choose = (chosen: string) => {
    choice.choose(chosen);
    form.clear();
  };

  return (
    <FormSheet
      isOpen={isOpen}
      title={name ? `${title} - ${name}` : title}
      onClose={onClose}
      // Enter asks for it too, whatever the button says.
      onSave={() => (canSave ? form.save() : undefined)}
      canSave={canSave}
      savesOnEnter
      guard={form.guard}
    >
      <FormColumns>
        <div>
          <FormSection title="PRODUCT">
            <div data-field="item_id">
              <SearchableSelect
                headerTitle="Select Product"
                placeholder={products.isLoading ? 'Loading products...' : 'Select Product Name'}
                options={choice.options}
                read={products}
                value={id}
                selectedLabel={name || `Item #${id}`}
                onSelect={choose}
                leadsTo={records.firstField}
              />
            </div>
          </FormSection>
          <FormSection title={(editedId && texts.edited) || texts.entry}>
            <FormFields fields={records.fields} {...form.fields} />
            {editedId && (
              <button type="button" className={`nv-button ${styles.cancel}`} onClick={form.clear}>
                Cancel Edit
              </button>
            )}
          </FormSection>
        </div>
        <RecordRows records={records} form={form} isChosen={id !== ''} />
      </FormColumns>
    </FormSheet>
  );
}

interface RecordRowsProps<Entry extends object, Row extends ProductRecord> {
  records: ProductRecords<Entry, Row>;
  /**
   * Taken from the hook's return type, so the rows and the `edit` and `remove` that take them
   * share the sheet's own `Entry` and `Row`.
   */
  form: ReturnType<typeof useProductRecords<Entry, Row>>;
  isChosen: boolean;
}

/**
 * Lists the stored records with their buttons. Editing is offered only where the description gives
 * both `entryOf` and a label for it; removing is offered on each row. Refresh needs a chosen
 * product and waits while a reading is under way.
 */
function RecordRows<Entry extends object, Row extends ProductRecord>({
  records: { row: textsOf, entryOf, texts },
  form: { read, rows, editedId, edit, remove },
  isChosen,
}: RecordRowsProps<Entry, Row>) {
  // Without a product the list is surely empty; with one, that is known only after an answer has
  // come. Until then neither the count nor the text for an empty list appears, so a first reading
  // that is still running or has failed does not look like "(0)".
  const isKnown = !isChosen || read.data !== undefined;
  return (
    <FormSection title={isKnown ? `${texts.records} (${rows.length})` : texts.records}>
      <div className={styles.refresh}>
        <button
          type="button"
          className="nv-link"
          disabled={!isChosen || read.isReading}
          onClick={read.again}
        >
          Refresh
        </button>
      </div>
      {read.error && (
        <FailedRead error={read.error} again={read.again}>
          The records could not be read.
        </FailedRead>
      )}
      {read.isLoading && (
        <p role="status" className={styles.state}>
          <IonSpinner name="circular" aria-hidden="true" /> {texts.loading}
        </p>
      )}
      {isKnown && rows.length === 0 && (
        <p className={styles.state}>{isChosen ? texts.none : texts.noProduct}</p>
      )}
      {rows.length > 0 && (
        <ol className={styles.rows}>
          {rows.map((row, at) => {
            // The row's `texts` are renamed to `lines`, since `texts` already holds the wording of
            // the sheet.
            const { title, texts: lines } = textsOf(row);
            // May be blank. Such a row takes its place as key and is not marked as the current
            // one: without the test for a blank id, it could match an `editedId` that is blank
            // too. The mark is left out altogether on the other rows, not set to false.
            const id = textOf(row.id);
            return (
              <li key={id || at} aria-current={(id !== '' && id === editedId) || undefined}>
                <div className={styles.texts}>
                  <strong>{`#${at + 1} ${title}`}</strong>
                  {lines.map((line) => (
                    <span key={line}>{line}</span>
                  ))}
                </div>
                {entryOf && texts.edit && (
                  <IconButton icon={createOutline} label={texts.edit} onClick={() => edit(row)} />
                )}
                <IconButton icon={trashOutline} label={texts.remove} onClick={() => remove(row)} />
              </li>
            );
          })}
        </ol>
      )}
    </FormSection>
  );
}
