/*
 * Edits one line of a quick entry in a sheet and hands it to the caller on saving. A product from
 * the catalogue, one created on the spot or an HSN code each builds a whole new line with the
 * functions of quick-line. `keep` puts that line both into the state that is drawn and into a ref
 * that later callbacks read. A product may be read again while the user goes on typing, so its
 * answer is merged into the line as it stands by then, and saving waits for such reads before it
 * checks the line.
 */
import { useMemo, useRef, useState } from 'react';
import { textOf } from '@/core/answers';
import { subtractDecimal, toNumber } from '@/core/decimal';
import type { HsnRow } from '@/core/hsn';
import { type Item, itemCode, itemName } from '@/core/product';
import { findById } from '@/core/record-id';
import { useFirmSettings } from '@/core/settings';
import { type TaxType, wholeRates } from '@/core/tax';
import { ProductFormModal } from '@/masters/forms-on-demand';
import { withLaterAnswer } from '@/shared/document-form/lines/line-entry';
import { readProduct } from '@/shared/document-form/lines/use-line-entry';
import { firstFailure } from '@/shared/form/checks';
import { TextInput } from '@/shared/form/controls';
import { useCreateSheet } from '@/shared/form/create-sheet';
import { createdRecord, goOnFromCreated } from '@/shared/form/created-record';
import { FormColumns } from '@/shared/form/FormColumns';
import { FormFields, FormSection } from '@/shared/form/FormFields';
import { FormSheet } from '@/shared/form/FormSheet';
import type { Field } from '@/shared/form/fields';
import { afresh } from '@/shared/form/opening';
import { withChosen } from '@/shared/form/options';
import { refuse } from '@/shared/form/refuse';
import { SummaryCard } from '@/shared/form/SummaryCard';
import { keepSelected } from '@/shared/keys/figures';
import { newestWork } from '@/shared/newest-work';
import { SearchableSelect } from '@/shared/picker/SearchableSelect';
import styles from './QuickEntry.module.css';
import {
  changeHsn,
  chooseItem,
  computedLine,
  lineChecks,
  newLine,
  priceOf,
  type QuickLine,
  takeCreatedItem,
  withoutGoods,
  withoutTax,
} from './quick-line';
import type { Choices } from './use-choices';

export interface QuickLineEditorProps {
  isOpen: boolean;
  onClose: () => void;
  /** The line to change; none makes a new one. */
  line: QuickLine | undefined;
  taxType: TaxType;
  /** Whether goods and HSN codes bring their rates to a line. */
  bearsTax: boolean;
  products: Choices<Item>;
  hsnCodes: readonly HsnRow[];
  /**
   * Gets only a line that has passed lineChecks, and is called before onClose.
   */
  onSave: (line: QuickLine) => void;
}

/** Takes one line: a product, or goods by a name of their own. */
export const QuickLineEditor = afresh(Editor);

const nameFields: readonly Field<QuickLine>[] = [
  {
    kind: 'text',
    key: 'item_name',
    label: 'Or Custom Name',
    placeholder: 'Enter custom product name',
    width: 'full',
  },
];

const figureFields: readonly Field<QuickLine>[] = [
  { kind: 'number', key: 'qty', label: 'Quantity', required: true, width: 'half' },
  {
    kind: 'text',
    key: 'unit_name',
    label: 'Unit / UOM',
    placeholder: 'e.g. Pcs, Kg',
    width: 'half',
  },
  { kind: 'number', key: 'price', label: 'Price / Rate (₹)', required: true, width: 'half' },
  { kind: 'number', key: 'disc_per', label: 'Discount (%)', width: 'half' },
];

const gstRates = [0, 5, 12, 18, 28].map((rate) => ({ value: rate, label: `${rate}%` }));

const rateField: Field<QuickLine> = {
  kind: 'choice',
  key: 'gstRate',
  label: 'GST Rate (%)',
  // The line's own rate is handed over beside the five listed ones, labelled for example "3%",
  // since a product or an HSN code may bring another rate.
  options: ({ gstRate }) => withChosen(gstRates, gstRate, `${gstRate}%`),
  width: 'half',
};

/**
 * This must stay a function declaration: afresh(Editor) above runs while the module loads, when a
 * const defined down here could not be read yet.
 */
function Editor({
  isOpen,
  onClose,
  line: opened,
  taxType,
  bearsTax,
  products,
  hsnCodes,
  onSave,
}: QuickLineEditorProps) {
  const [title] = useState(opened ? 'Edit Product Item' : 'Add Product Item');
  // Lines filled by a product or an HSN code pass through here, as does a new one, so that none of
  // them brings in tax where bearsTax is false. A rate picked by hand goes past it.
  const rated = (line: QuickLine) => (bearsTax ? line : withoutTax(line));
  const [line, setLine] = useState(opened ?? rated(newLine));
  // Callbacks that end after a wait still see the `line` of the render they began in. They read
  // this ref instead, which `keep` sets at once, before React draws again.
  const latest = useRef(line);
  const keep = (next: QuickLine) => {
    latest.current = next;
    setLine(next);
  };
  const [reads] = useState(newestWork);
  // Has to be called while the line still names its former product, which is looked up by that id
  // so that withoutGoods can tell what it had brought.
  const withoutFormer = () =>
    withoutGoods(latest.current, findById(products.rows, latest.current.item_id));
  // Joins the new product to the choices as well as to the line, so that the picker and later
  // lookups by id can find it. If no record comes back, the line stays as it is.
  const productSheet = useCreateSheet<Item>(ProductFormModal, (saved) => {
    reads.run(createdRecord({ path: 'product', params: {} }, saved, itemName), (item) => {
      if (!item) return;
      products.add(item);
      keep(rated(takeCreatedItem(withoutFormer(), item)));
      goOnFromCreated('qty');
    });
  });

  const options = useMemo(() => products.rows.map(itemOption), [products.rows]);
  const choose = (id: string) => {
    // Comes before every early return, so that the answer for an earlier product cannot fill a
    // line whose product has been cleared since.
    reads.drop();
    const item = findById(products.rows, id);
    // The same product again leaves the price that was typed by hand.
    if (id === latest.current.item_id) return;
    // Without a product, name and figures stay: the line has a name of its own from then on.
    if (!item) return keep({ ...latest.current, item_id: '' });
    // Kept for the second chooseItem below: both start from the same line without goods, so the
    // freshly read product is not laid over figures that its listed copy has already brought.
    const before = withoutFormer();
    const chosen = rated(chooseItem(before, item));
    keep(chosen);
    // A list that is still read anew may tell a former price.
    if (!products.read.isReading && !products.read.error) return;
    // The merge gets three lines: the one first built from the list, the one that stands now, and
    // the one the whole product gives. Comparing the first two shows what was typed during the
    // read.
    reads.run(readProduct(item), (whole) =>
      keepSelected(() =>
        keep(withLaterAnswer(chosen, latest.current, rated(chooseItem(before, whole)))),
      ),
    );
  };

  /** Of the goods before another HSN code was begun. */
  const ratesBefore = useRef(wholeRates(line));
  // A field of its own kind, because it must note the rates on focus. Typing 8481 calls changeHsn
  // with 8, 84, 848 and 8481, each time with those same noted rates, so that what a half-typed
  // code brings never becomes the state to go back to.
  const hsnField: Field<QuickLine> = {
    kind: 'custom',
    key: 'hsn_code',
    label: 'HSN Code',
    width: 'half',
    render: ({ id, values }) => (
      <TextInput
        id={id}
        autoComplete="off"
        placeholder="e.g. 8481"
        value={values.hsn_code}
        onFocus={() => {
          ratesBefore.current = wholeRates(latest.current);
        }}
        change={(code) =>
          keep(rated(changeHsn(latest.current, code, hsnCodes, ratesBefore.current)))
        }
      />
    ),
  };

  const save = async () => {
    await reads.settled();
    // Taken from the ref, and only after the wait: a read that has just ended may have changed the
    // price or the rates, and the checks must see what will be saved.
    const entered = latest.current;
    const failed = firstFailure(lineChecks, entered);
    if (failed) {
      void refuse(failed, 'Notice');
      return undefined;
    }
    return () => {
      onSave(entered);
      onClose();
    };
  };
  const fields = {
    values: line,
    // Builds on the ref, not on `line`, so that two changes before the next drawing do not undo
    // each other.
    onChange: <Key extends keyof QuickLine>(key: Key, value: QuickLine[Key]) =>
      keep({ ...latest.current, [key]: value }),
  };
  return (
    <FormSheet
      isOpen={isOpen}
      title={title}
      onClose={onClose}
      onSave={save}
      saveLabel="Confirm"
      savesOnEnter
    >
      <FormColumns leads>
        <div>
          <FormSection title="Item Details">
            <div data-field="item_id">
              <SearchableSelect
                label="Select Product"
                placeholder="Choose from item catalog"
                headerTitle="Select Product"
                options={options}
                read={products.read}
                value={line.item_id}
                selectedLabel={line.item_name || `Item #${line.item_id}`}
                clearable
                clearLabel="-- None / Custom Product --"
                onSelect={choose}
                leadsTo="qty"
                createNewLabel="Create Item"
                onCreateNew={productSheet.open}
              />
              {productSheet.element}
            </div>
            <div className={styles.names}>
              <FormFields fields={nameFields} {...fields} />
            </div>
          </FormSection>
          <FormSection title="Pricing & Quantity">
            <FormFields fields={figureFields} {...fields} />
          </FormSection>
        </div>
        <div>
          <FormSection title="Tax Details">
            <FormFields fields={[hsnField, rateField]} {...fields} />
          </FormSection>
          <LineSummary line={line} taxType={taxType} />
        </div>
      </FormColumns>
    </FormSheet>
  );
}

function itemOption(item: Item) {
  const price = priceOf(item);
  return {
    value: textOf(item.id),
    label: itemName(item) || `Item #${textOf(item.id)}`,
    code: itemCode(item),
    badge: textOf(item.unit_name),
    sublabel: price && `₹${price}`,
  };
}

/** What the line comes to, as it is typed. */
function LineSummary({
  line,
  taxType,
}: Pick<QuickLineEditorProps, 'taxType'> & { line: QuickLine }) {
  const { amount_decimal } = useFirmSettings();
  const { amount, taxable_amount, tax_amount, net_amount, taxDetails } = computedLine(
    line,
    taxType,
  );
  // The tax amount includes the cess, which is taken out for the GST row: a tax of 200 with a cess
  // of 20 shows as GST 180 and CESS 20. Without cess its row is left out.
  const cess = toNumber(taxDetails.item_tax_4_amount);
  return (
    <FormSection title="Line Summary">
      <SummaryCard
        places={amount_decimal}
        isCalculating={false}
        rows={[
          { label: 'Taxable Amount', amount: toNumber(taxable_amount) },
          { label: `GST (${line.gstRate}%)`, amount: subtractDecimal(tax_amount, cess) },
          ...(cess > 0 ? [{ label: `CESS (${line.cessRate}%)`, amount: cess }] : []),
          { label: 'Gross Amount', amount: toNumber(amount) },
          { label: 'Line Item Net', amount: toNumber(net_amount), kind: 'total' },
        ]}
      />
    </FormSection>
  );
}
