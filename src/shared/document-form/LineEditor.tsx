import { useMemo, useRef, useState } from 'react';
import { textOf } from '@/core/answers';
import { apiClient } from '@/core/api-client';
import { isRecord } from '@/core/json';
import { type Item, itemName } from '@/core/product';
import { findById, recordPath } from '@/core/record-id';
import { stockEffect } from '@/core/stock-effect';
import { firstFailure } from '../form/checks';
import { useCreateSheet } from '../form/create-sheet';
import { createdRecord } from '../form/created-record';
import { FormFields, FormSection, focusField } from '../form/FormFields';
import { FormSheet } from '../form/FormSheet';
import type { CustomFieldProps } from '../form/fields';
import { useOpening } from '../form/opening';
import { newestWork } from '../newest-work';
import { SearchableSelect } from '../picker/SearchableSelect';
import styles from './DocumentFormSheet.module.css';
import type { PriceFields } from './document-form';
import type { DocumentLine, DocumentValues } from './document-values';
import { figureFields, remarkFields, taxFields } from './editor-fields';
import { LineLots } from './LineLots';
import {
  changeEntry,
  chooseProduct,
  entryOf,
  type LineContext,
  type LineEntry,
  lineOf,
  newEntry,
  withLaterAnswer,
} from './line-entry';
import { refuse } from './use-document';
import { type ListRead, productList } from './use-document-reads';

export interface LineEditorProps {
  isOpen: boolean;
  document: DocumentValues;
  /** Of the line to change; none makes a new one. */
  position: number | undefined;
  context: LineContext;
  products: ListRead;
  onClose: () => void;
  onSave: (line: DocumentLine) => void;
}

/**
 * Takes one line. It keeps its entries to itself until they are saved, so that typing draws nothing
 * of the document anew.
 */
export function LineEditor(props: LineEditorProps) {
  const opening = useOpening(props.isOpen);
  return opening > 0 && <Editor key={opening} {...props} />;
}

function Editor({
  isOpen,
  document,
  position,
  context,
  products,
  onClose,
  onSave,
}: LineEditorProps) {
  const { form } = context;
  const line = position === undefined ? undefined : document.lines[position];
  const [title] = useState(line ? form.editor.titles.edit : form.editor.titles.add);
  const { entry, change, choose, takeCreated, settled } = useLineEntry(line, context);
  const fields = { values: entry, onChange: change };
  const figures = useMemo(() => figureFields(context), [context]);
  const taxes = useMemo(() => taxFields(context), [context]);
  const remarks = useMemo(() => remarkFields(context), [context]);
  const { tax, remark } = form.editor;
  const remarkField = <FormFields fields={remarks} {...fields} />;

  const save = async () => {
    const entered = await settled();
    const failed = firstFailure(form.editor.checks, entered);
    if (failed) {
      void refuse(failed);
      return undefined;
    }
    return () => {
      onSave(lineOf(entered, context));
      onClose();
    };
  };

  return (
    <FormSheet
      isOpen={isOpen}
      title={title}
      onClose={onClose}
      onSave={save}
      saveLabel="Save Item"
      savesOnEnter
    >
      <div className={styles.columns} data-leads>
        <div>
          <FormSection title="Product Details">
            <ProductField
              entry={entry}
              context={context}
              read={products}
              onChoose={choose}
              onCreated={takeCreated}
            />
          </FormSection>
          <FormSection title="Pricing & Quantity">
            <FormFields fields={figures} {...fields} />
          </FormSection>
          <LineLots {...{ document, position, entry, context, change }} />
        </div>
        <div>
          {tax && (
            <FormSection title={tax.title}>
              <FormFields fields={taxes} {...fields} />
              {!remark.title && <div className={styles.follows}>{remarkField}</div>}
            </FormSection>
          )}
          {remark.title && <FormSection title={remark.title}>{remarkField}</FormSection>}
        </div>
      </div>
    </FormSheet>
  );
}

/** The entries of one line, and the reads about its product that a save has to wait for. */
function useLineEntry(line: DocumentLine | undefined, context: LineContext) {
  const [entry, setEntry] = useState(() => (line ? entryOf(line, context) : newEntry(context)));
  const [reads] = useState(newestWork);
  const latest = useRef(entry);
  const keep = (next: LineEntry) => {
    latest.current = next;
    setEntry(next);
  };

  const change: CustomFieldProps<LineEntry>['change'] = (key, value) =>
    keep(changeEntry(latest.current, key, value, context));

  const readChosen = useRef(() => {});

  const choose = (item: Item, price?: PriceFields) => {
    reads.drop();
    const before = latest.current;
    const chosen = chooseProduct(before, item, context, price);
    keep(chosen);
    readChosen.current = () =>
      reads.run(readProduct(item), (whole) => {
        const answered = chooseProduct(before, whole, context, price);
        keep(withLaterAnswer(chosen, latest.current, answered));
      });
    if (context.form.product.readsAgain?.(item)) readChosen.current();
  };

  const takeCreated = (saved: Item) => {
    const { createdPrice } = context.form.product;
    reads.run(createdRecord(productList, saved, itemName), (item) => {
      if (!item) return;
      choose(item, createdPrice);
      goOnToQuantity();
    });
  };

  const settled = async () => {
    await reads.settled();
    if (context.form.lines.lots && latest.current.stock_eff === undefined) {
      // The product could not be read before; without it nobody knows whether the line needs lots.
      readChosen.current();
      await reads.settled();
    }
    return latest.current;
  };
  return { entry, change, choose, takeCreated, settled };
}

/** From the product that was chosen, unless the user has gone elsewhere meanwhile. */
function goOnToQuantity() {
  if (document.activeElement?.closest('[data-field="item_id"]')) focusField('qty');
}

/** What the list tells of a product is laid under its own record, or stands alone when that fails. */
async function readProduct(item: Item): Promise<Item> {
  try {
    const path = recordPath(productList.path, textOf(item.id));
    const record = await apiClient.get(path, {}, { strict: true });
    if (!isRecord(record)) return item;
    const whole: Item = { ...item, ...record };
    return { ...whole, stock_eff: whole.stock_eff ?? stockEffect.quantity };
  } catch {
    return item;
  }
}

interface ProductFieldProps {
  entry: LineEntry;
  context: LineContext;
  read: ListRead;
  onChoose: (item: Item) => void;
  onCreated: (saved: Item) => void;
}

function ProductField({ entry, context, read, onChoose, onCreated }: ProductFieldProps) {
  const { form, lookups } = context;
  const { option, sheet } = form.product;
  const creation = useCreateSheet(sheet, onCreated);
  const options = useMemo(
    () =>
      lookups.items.map((item) => ({
        value: textOf(item.id),
        label: itemName(item) || `Product #${item.id}`,
        ...option(item),
      })),
    [lookups.items, option],
  );
  return (
    <div data-field="item_id">
      <SearchableSelect
        placeholder="Select Product"
        headerTitle="Select Product"
        options={options}
        read={read}
        value={entry.item_id}
        selectedLabel={entry.item_name || `Product #${entry.item_id}`}
        onSelect={(id) => {
          const item = findById(lookups.items, id);
          if (!item) return;
          onChoose(item);
          // Once the picker has closed, which gives the focus back to this field.
          queueMicrotask(goOnToQuantity);
        }}
        createNewLabel="Create Item"
        onCreateNew={creation.open}
      />
      {creation.element}
    </div>
  );
}
