/*
 * Shows the lines of a document and leads each way of adding, changing or dropping them. The lines
 * themselves belong to the document and are altered only through its change function; kept here is
 * just what is open, unfolded or marked. Lines from earlier documents take a longer path: a party
 * must be set, the user agrees to lose present lines, the picker opens, and its choice goes
 * through takeLines. Other parts of the sheet join these paths through the ref.
 */
import { type Ref, useCallback, useImperativeHandle, useMemo, useState } from 'react';
import { inform, notify } from '../../feedback';
import { FormSection } from '../../form/FormFields';
import { AddLineCard } from '../../lines/AddLineCard';
import { useMarkedLine } from '../../lines/LineCards';
import { PendingItemsPicker } from '../../lines/PendingItemsPicker';
import { dropLine, enterLine } from '../changes';
import { taxTypeOf } from '../document-class';
import type { DocumentSource } from '../document-form';
import type { DocumentLine, DocumentValues } from '../document-values';
import { alertTitle, type DocumentWork, noticeDuration } from '../use-document';
import { withWholeDocuments } from './agreed-prices';
import { type FoundProduct, LineEditor } from './LineEditor';
import { LineList } from './LineList';
import { mayLoseLines } from './lost-lines';
import { takeLines } from './taken-lines';

interface LineSectionProps {
  document: DocumentWork;
  values: DocumentValues;
  ref?: Ref<LineRequests>;
}

/** What other parts of the sheet can ask for. */
export interface LineRequests {
  /** A new line of a product that was found elsewhere, for the user to complete. */
  add: (found: FoundProduct) => void;
  /** The lines of another document, for the user to choose from. */
  takeFrom: (source: DocumentSource) => void;
}

/**
 * Closing sets only isOpen to false, so position and found stay until the next opening replaces
 * the whole object. An opening by edit thereby clears an earlier found product.
 */
interface Edited {
  isOpen: boolean;
  /** None for a new line. */
  position?: number;
  found?: FoundProduct;
}

function canReplace(lines: readonly DocumentLine[]): Promise<boolean> {
  const question = { title: 'Replace Lines', action: 'Choose Lines' };
  return mayLoseLines(lines, 'give way to those that you choose now.', question);
}

/** The lines, and the three ways to more of them: typed, changed, taken from earlier documents. */
export function LineSection({ document, values, ref }: LineSectionProps) {
  const { context, change } = document;
  const { form, lookups } = context;
  const { lines, party_id, tax_class_id, tax_type, tax_class } = values;
  const [edited, setEdited] = useState<Edited>({ isOpen: false });
  const [isUnfolded, setUnfolded] = useState(false);
  const [source, setSource] = useState<DocumentSource>();
  const [marked, mark] = useMarkedLine();

  const edit = useCallback((position?: number) => setEdited({ isOpen: true, position }), []);
  // The position is applied to the document that change hands in, not to the lines of this render,
  // so drop need not be made anew when they change.
  const drop = useCallback(
    (position: number) => change((current) => dropLine(current, position)),
    [change],
  );
  // Depends on the three tax class fields instead of all values. Other entries in the header leave
  // this object as it is, and with it the field lists that the editor has memoized by context.
  const lineContext = useMemo(
    () => ({ ...context, taxType: taxTypeOf({ tax_class_id, tax_type, tax_class }, context) }),
    [context, tax_class_id, tax_type, tax_class],
  );

  const products = document.lists.items;
  const takeFrom = async (from: DocumentSource) => {
    // The picker looks for the earlier documents of a party, so without one it is not opened.
    if (!party_id) {
      // The question comes before the picker, so that nobody chooses lines only to be asked
      // afterwards whether the present ones may go.
      notify('Party Name is required.', { tone: 'danger', duration: noticeDuration });
    } else if (await canReplace(lines)) {
      setSource(from);
    }
  };
  // Without a dependency list the handle is renewed at each render, so a takeFrom called from
  // outside knows the current party and lines.
  useImperativeHandle(ref, () => ({
    // No position is given, which the editor takes for a new line.
    add: (found) => setEdited({ isOpen: true, found }),
    takeFrom,
  }));
  const sourceOptions = (form.sources?.documents ?? []).map((each) => ({
    id: each.id,
    label: `Create Entry: ${each.label}`,
    iconColor: each.iconColor,
    onSelect: () => {
      setUnfolded(false);
      takeFrom(each);
    },
  }));

  return (
    <FormSection title={form.texts.sections.lines}>
      {lines.length > 0 && (
        <LineList context={context} lines={lines} marked={marked} onEdit={edit} onDrop={drop} />
      )}
      <AddLineCard
        addLabel={form.lines.ledgers?.add}
        isDropdownOpen={isUnfolded}
        onToggleDropdown={() => setUnfolded(!isUnfolded)}
        onAddManual={() => {
          setUnfolded(false);
          // Called without a position, this opens the editor for a new line.
          edit();
        }}
        sourceOptions={sourceOptions}
        toggleLabel={form.sources?.label}
      />
      <LineEditor
        isOpen={edited.isOpen}
        document={values}
        position={edited.position}
        found={edited.found}
        context={lineContext}
        products={products}
        onClose={() => setEdited((current) => ({ ...current, isOpen: false }))}
        onSave={(line) => {
          change((current) => enterLine(current, line, lineContext, edited.position));
          // lines is still the list from before the change. With 3 lines and no position, the mark
          // goes to index 3, just behind them.
          mark(edited.position ?? lines.length);
        }}
      />
      <PendingItemsPicker
        isOpen={source !== undefined}
        onDismiss={() => setSource(undefined)}
        partyId={party_id}
        partyName={values.party_name}
        source={source}
        // Without them, goods that are taxed and kept in batches would come in as neither.
        products={lookups.items.length > 0 ? undefined : products}
        onError={(message) => notify(message, { tone: 'danger', duration: noticeDuration })}
        onNoSelection={(message) => void inform(message, { title: alertTitle(form) })}
        onConfirmCreate={async (pending) => {
          // source is the one of this render, so it holds through the wait below even if the
          // picker is dismissed meanwhile.
          if (!source) return;
          // The wait is over before change is called, and takeLines works on the document that
          // change hands in, not on the values of this render, which may be out of date by then.
          const whole = await withWholeDocuments(pending, source);
          change((current, context) => takeLines(whole, source, current, context));
          // The taken lines take the place of the old ones, so the mark goes to the top of the
          // list.
          mark(0);
        }}
      />
    </FormSection>
  );
}
