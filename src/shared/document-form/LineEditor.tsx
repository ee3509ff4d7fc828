/*
 * Takes the entries for one line of a document in a sheet of its own. Each new opening mounts the
 * inner editor afresh, starting from the line at the given position or from an empty entry. Edits
 * pass through functions bound to the line context and stay in the entry, from which the field
 * groups are drawn. Saving waits for the entry to settle, checks it, and only then makes a line of
 * it.
 */
import { useMemo, useState } from 'react';
import { firstFailure } from '../form/checks';
import { FormFields, FormSection } from '../form/FormFields';
import { FormSheet } from '../form/FormSheet';
import { useOpening } from '../form/opening';
import styles from './DocumentFormSheet.module.css';
import type { DocumentLine, DocumentValues } from './document-values';
import { figureFields, remarkFields, taxFields } from './editor-fields';
import { lineOf } from './entered-line';
import { LineLots } from './LineLots';
import { changeEntry, chooseProduct, entryOf, type LineContext, newEntry } from './line-entry';
import { ProductField } from './ProductField';
import { alertTitle, refuse } from './use-document';
import type { ListRead } from './use-document-reads';
import { useLineEntry } from './use-line-entry';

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
  // Nothing is mounted while the count is 0. A new count is a new key, which discards the entry of
  // the opening before.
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
  // Compared with undefined because 0 is the position of the first line.
  const line = position === undefined ? undefined : document.lines[position];
  // Held in state so that the title stays as it was at the start, even if the lines of the
  // document change meanwhile.
  const [title] = useState(line ? form.editor.titles.edit : form.editor.titles.add);
  const { sheet, option, createdPrice, readsAgain } = form.product;
  const { entry, change, choose, takeCreated, settled } = useLineEntry({
    start: () => (line ? entryOf(line, context) : newEntry(context)),
    change: (entry, key, value) => changeEntry(entry, key, value, context),
    // The form's price for created products is passed on only for one made just now, not for one
    // picked from the list.
    choose: (entry, item, isCreated) =>
      chooseProduct(entry, item, context, isCreated ? createdPrice : undefined),
    readsAgain: (item) => readsAgain?.(item) ?? false,
    movesLots: form.lines.lots !== undefined,
  });
  const fields = { values: entry, onChange: change };
  // The descriptions of the fields depend on the context alone, so typing does not build them
  // again.
  const figures = useMemo(() => figureFields(context), [context]);
  const taxes = useMemo(() => taxFields(context), [context]);
  const remarks = useMemo(() => remarkFields(context), [context]);
  const { tax, remark } = form.editor;
  // Shown in one place only: in a section of its own if the remark has a title, else below the
  // taxes.
  const remarkField = <FormFields fields={remarks} {...fields} />;

  const save = async () => {
    // The checks and the saved line both use this settled entry, since the one drawn may be older.
    const entered = await settled();
    const failed = firstFailure(form.editor.checks, entered);
    if (failed) {
      void refuse(failed, alertTitle(form));
      return undefined;
    }
    // Handed back rather than done here, so the line reaches the document only when the sheet runs
    // this. A failed check hands back undefined, and the editor stays open with its entries.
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
              items={context.lookups.items}
              read={products}
              chosen={entry}
              option={option}
              sheet={sheet}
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
