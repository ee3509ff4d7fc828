/*
 * Edits one line, of goods or of a ledger account, in a sheet of its own. useLineEntry holds the
 * entry; the fields and the lots read it and write back through change. Saving first waits for the
 * entry to settle, then checks it, and only the function that save returns turns it into a
 * document line and hands it to onSave. Whether the entry is a ledger decides which titles,
 * figures, checks, taxes and remark apply.
 */
import { useContext, useEffect, useEffectEvent, useMemo, useState } from 'react';
import type { Item } from '@/core/product';
import { firstFailure } from '../../form/checks';
import { FormColumns } from '../../form/FormColumns';
import { FormFields, FormSection } from '../../form/FormFields';
import { FormSheet } from '../../form/FormSheet';
import { afresh } from '../../form/opening';
import { refuse } from '../../form/refuse';
import { SheetSavingContext } from '../../form/SaveButton';
import { areSame } from '../../form/same-entries';
import { ProductField } from '../../lines/ProductField';
import type { StockLotEntry } from '../../lots/lot-records';
import styles from '../document-form.module.css';
import type { DocumentLine, DocumentValues } from '../document-values';
import { alertTitle } from '../use-document';
import type { ListRead } from '../use-document-reads';
import { figureFields, remarkFields, taxFields } from './editor-fields';
import { lineOf } from './entered-line';
import { LedgerField } from './LedgerField';
import { LineLots } from './LineLots';
import { changeEntry, chooseProduct, entryOf, type LineContext, newEntry } from './line-entry';
import { useLineEntry } from './use-line-entry';
import { ledgersOf } from './usual-ledgers';

/** What a new line begins with, where another part of the sheet has found it. */
export interface FoundProduct {
  item: Item;
  /**
   * Already in the entry when the item above is chosen, since start puts them there.
   */
  lots: readonly StockLotEntry[];
}

export interface LineEditorProps {
  isOpen: boolean;
  document: DocumentValues;
  /** Of the line to change; none makes a new one. */
  position: number | undefined;
  /**
   * The line section sets either this or a position, not both: the item is chosen as soon as the
   * editor is mounted, which would change a stored line.
   */
  found?: FoundProduct | undefined;
  context: LineContext;
  products: ListRead;
  onClose: () => void;
  onSave: (line: DocumentLine) => void;
}

/**
 * Takes one line. It keeps its entries to itself until they are saved, so that typing draws nothing
 * of the document anew.
 */
export const LineEditor = afresh(Editor);

function Editor({
  isOpen,
  document,
  position,
  found,
  context,
  products,
  onClose,
  onSave,
}: LineEditorProps) {
  const { form } = context;
  const { product } = form;
  const line = position === undefined ? undefined : document.lines[position];
  const { entry, change, choose, takeCreated, settled } = useLineEntry({
    start: () =>
      line
        ? entryOf(line, context)
        : { ...newEntry(context), ...(found && { stock_detail: found.lots }) },
    change: (entry, key, value) => changeEntry(entry, key, value, context),
    // The form's createdPrice counts only for a product that was created from here; one picked
    // from the list is passed on with undefined.
    choose: (entry, item, isCreated) =>
      chooseProduct(entry, item, context, isCreated ? product?.createdPrice : undefined),
    readsAgain: (item) => product?.readsAgain?.(item) ?? false,
    products,
    movesLots: form.lines.lots !== undefined,
  });
  // The empty dependency list ties this to mounting, and the effect event reads found and choose
  // without making the effect run again. The item goes through the same choose as a pick by hand.
  // void drops the result, which React would otherwise take for a cleanup function.
  const takeFound = useEffectEvent(() => found && choose(found.item));
  useEffect(() => void takeFound(), []);

  // Undefined for a ledger entry; what follows then falls back on the rules for ledgers.
  const goods = entry.isLedger ? undefined : form.editor;
  const ledgers = ledgersOf(form);
  const { titles, tax, remark, checks } = goods ?? ledgers;
  // Held in state, so that the title stays as it was at the opening even if the line or its kind
  // changes meanwhile.
  const [title] = useState(line ? titles.edit : titles.add);
  const fields = { values: entry, onChange: change };
  // None of the field lists depends on the entry's figures, so typing a quantity does not rebuild
  // them.
  const figures = useMemo(
    () => (goods ? figureFields(context, goods) : ledgers.figures(context)),
    [goods, ledgers, context],
  );
  const taxes = useMemo(() => taxFields(context, tax), [context, tax]);
  const remarks = useMemo(() => remarkFields(remark.placeholder), [remark.placeholder]);
  const { noteEntry } = useContext(SheetSavingContext);
  const remarkField = <FormFields fields={remarks} {...fields} />;

  const save = async () => {
    // The checks and the saved line both use the entry that settled gives; the one of this render
    // may be older by the time the wait is over.
    const entered = await settled();
    const failed = firstFailure(checks, entered);
    if (failed) {
      // No function is returned here, so neither onSave nor onClose is reached and the entries
      // stay in the sheet to be corrected.
      void refuse(failed, alertTitle(form));
      return undefined;
    }
    return () => {
      // A stored line that is saved without a change is not noted as an entry; a new line is, even
      // if nothing was altered in it. The comparison is with a fresh entryOf of the line, so both
      // sides have the same shape.
      if (!line || !areSame(entered, entryOf(line, context))) noteEntry();
      onSave(lineOf(entered, context));
      onClose();
    };
  };

  // A found product is already chosen, so the sheet begins in the quantity.
  return (
    <FormSheet
      isOpen={isOpen}
      title={title}
      beginsIn={found && 'qty'}
      onClose={onClose}
      onSave={save}
      saveLabel="Save Item"
      savesOnEnter
    >
      <FormColumns leads>
        <div>
          <FormSection title={goods ? 'Product Details' : ledgers.sections.ledger}>
            {goods && product ? (
              <ProductField
                items={context.lookups.items}
                read={products}
                chosen={entry}
                option={product.option}
                sheet={product.sheet}
                onChoose={choose}
                onCreated={takeCreated}
              />
            ) : (
              <LedgerField rule={ledgers} entry={entry} change={change} />
            )}
          </FormSection>
          <FormSection title={goods ? 'Pricing & Quantity' : ledgers.sections.figures}>
            <FormFields fields={figures} {...fields} />
          </FormSection>
        </div>
        <div>
          {tax && (
            <FormSection title={tax.title}>
              <FormFields fields={taxes} {...fields} />
              {!remark.title && <div className={styles.follows}>{remarkField}</div>}
            </FormSection>
          )}
          <LineLots {...{ document, position, entry, context, change }} />
          {remark.title && <FormSection title={remark.title}>{remarkField}</FormSection>}
        </div>
      </FormColumns>
    </FormSheet>
  );
}
