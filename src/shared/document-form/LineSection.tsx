/*
 * Holds the lines of a document together with the editor and the picker that add to them or change
 * them. The lines themselves belong to the caller: each edit goes up through change as a function
 * of the current values, and the new lines come back as props. Kept here is only what is open,
 * which source was picked and which card is marked. The tax type worked out here goes to the
 * editor and later to enterLine, which compares it with that of the document.
 */
import { useCallback, useMemo, useRef, useState } from 'react';
import { findById } from '@/core/record-id';
import { inform, notify } from '../feedback';
import { AddLineCard } from '../lines/AddLineCard';
import { useMarkedLine } from '../lines/LineCards';
import { PendingItemsPicker } from '../lines/PendingItemsPicker';
import { dropLine, enterLine, takeOver } from './changes';
import { taxTypeOf } from './document-class';
import type { DocumentSource } from './document-form';
import type { DocumentLine, DocumentValues } from './document-values';
import { ratesOfGoods } from './goods-rates';
import { LineEditor } from './LineEditor';
import { LineList } from './LineList';
import type { DocumentContext } from './lookups';
import { roundingOf } from './totals';
import { alertTitle, type DocumentChange, noticeTime } from './use-document';
import type { ListRead } from './use-document-reads';

interface LineSectionProps {
  context: DocumentContext;
  lines: readonly DocumentLine[];
  header: DocumentValues;
  products: ListRead;
  change: (by: DocumentChange) => void;
}

/**
 * What the editor is open for. Closing it resets isOpen alone and keeps the position, so a line
 * being changed does not turn into a new one while the editor closes.
 */
interface Edited {
  isOpen: boolean;
  /** None for a new line. */
  position?: number;
}

/** The lines, and the three ways to more of them: typed, changed, taken from earlier documents. */
export function LineSection({ context, lines, header, products, change }: LineSectionProps) {
  const { form, lookups } = context;
  const [edited, setEdited] = useState<Edited>({ isOpen: false });
  const [isUnfolded, setUnfolded] = useState(false);
  // Serves both as the picker's subject and as its open state: undefined means closed, so
  // dismissing the picker also forgets the source.
  const [source, setSource] = useState<DocumentSource>();
  const [marked, mark] = useMarkedLine();

  // Called without a position it opens the editor for a new line, and the undefined overwrites
  // whatever position an earlier edit left behind.
  const edit = useCallback((position?: number) => setEdited({ isOpen: true, position }), []);
  const addButton = useRef<HTMLButtonElement>(null);
  // Works on the values that change hands in, not on the lines of this draw. So it needs no new
  // function when the lines change, and the memoized list gets the same prop.
  const drop = useCallback(
    (position: number) => change((values) => dropLine(values, position)),
    [change],
  );
  // Taken out one by one so that the memo below depends on these three alone; a new date or remark
  // in the header leaves lineContext as it is.
  const { tax_class_id, tax_type, tax_class } = header;
  const lineContext = useMemo(
    () => ({ ...context, taxType: taxTypeOf({ tax_class_id, tax_type, tax_class }, context) }),
    [context, tax_class_id, tax_type, tax_class],
  );

  // A form without sources gives an empty list here, and further down no picker is drawn for it.
  const sourceOptions = (form.sources?.documents ?? []).map((each) => ({
    id: each.id,
    label: `Create Entry: ${each.label}`,
    iconColor: each.iconColor,
    onSelect: () => {
      setUnfolded(false);
      // The choice folds away, and the sheet gives the focus back to where it was.
      addButton.current?.focus();
      // The picker is given the party of the header, so without one it stays closed and the notice
      // appears instead.
      if (header.party_id) setSource(each);
      else notify('Party Name is required.', { tone: 'danger', duration: noticeTime });
    },
  }));

  return (
    <>
      {lines.length > 0 && (
        <LineList
          context={context}
          lines={lines}
          marked={marked}
          onEdit={edit}
          onDrop={drop}
          addButton={addButton}
        />
      )}
      <AddLineCard
        addButton={addButton}
        isDropdownOpen={isUnfolded}
        onToggleDropdown={() => setUnfolded(!isUnfolded)}
        onAddManual={() => {
          setUnfolded(false);
          edit();
        }}
        sourceOptions={sourceOptions}
        toggleLabel={form.sources?.label}
      />
      <LineEditor
        isOpen={edited.isOpen}
        document={header}
        position={edited.position}
        context={lineContext}
        products={products}
        onClose={() => setEdited((current) => ({ ...current, isOpen: false }))}
        onSave={(line) => {
          // Without a position enterLine appends the line, otherwise it replaces the one in that
          // place. The lineContext tells it for which tax type the line was made, so that it can
          // tax the line anew if the document has changed its type since.
          change((values) => enterLine(values, line, lineContext, edited.position));
          // The lines here are still those from before the save, so their number is the index of
          // an appended line: with 3 lines, the new one is marked at 3.
          mark(edited.position ?? lines.length);
        }}
      />
      {form.sources && (
        <PendingItemsPicker
          isOpen={source !== undefined}
          onDismiss={() => setSource(undefined)}
          partyId={header.party_id}
          partyName={header.party_name}
          endpoint={source?.endpoint}
          docNumberLabel={source?.numberLabel}
          defaultFromVouNameS={source?.code ?? ''}
          targetVouNameS={form.sources.target}
          taxClassObj={findById(lookups.taxClasses, tax_class_id)}
          fallbackTaxType={tax_type}
          fallbackTaxClass={tax_class}
          applyRound={roundingOf(header, context)}
          itemCatalog={lookups.items}
          defaultPriceSide={form.side}
          locations={lookups.locations}
          includeStockDetails={form.lines.lots !== undefined}
          ratesOfGoods={
            source?.asksProduct
              ? (hsnCode, product) => ratesOfGoods(hsnCode, product, context)
              : undefined
          }
          onError={(message) => notify(message, { tone: 'danger', duration: noticeTime })}
          onNoSelection={(message) => void inform(message, { title: alertTitle(form) })}
          onConfirmCreate={(result) => {
            // The context is the one that change passes in, which hides the prop of the same name.
            change((values, context) => takeOver(values, result, context));
            // An empty result marks nothing; otherwise the mark goes to the first line of the
            // document.
            if (result.items.length > 0) mark(0);
          }}
        />
      )}
    </>
  );
}
