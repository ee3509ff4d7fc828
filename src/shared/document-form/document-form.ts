import type { ComponentType } from 'react';
import type { QueryParams } from '@/core/api-types';
import type { DeliveryAddress, Party } from '@/core/party';
import type { Item } from '@/core/product';
import type { RecordId } from '@/core/record-id';
import type { LineRates } from '@/core/tax';
import type { Question } from '../feedback';
import type { Check } from '../form/checks';
import type { CreateSheetProps } from '../form/create-sheet';
import type { Field } from '../form/fields';
import type { SummaryRow } from '../form/SummaryCard';
import type { PendingSource } from '../lines/pending-items';
import type { LotMode } from '../lots/lot-records';
import type { SearchableSelectOption } from '../picker/options';
import type { TermSide } from '../terms/document-terms';
import type { NumberParts } from '../voucher-number/number-field';
import type { NumberRule } from '../voucher-number/voucher-number';
import type {
  CalculatedLineBody,
  CommonBody,
  CommonLineBody,
  TransactionCalculateRequest,
} from './document-body';
import type {
  DocumentLine,
  DocumentValues,
  StoredDocument,
  Totals,
  VoucherHeader,
} from './document-values';
import type { LineContext, LineEntry } from './lines/line-entry';
import type { DocumentContext, DocumentLookups } from './lookups';

/**
 * All that one document form knows and the frame does not. The documents of the two chains, the notes and
 * what is booked on ledgers are this form; where one differs, its description says so. The frame never asks
 * which document it draws.
 */
export type DocumentForm = DocumentRules & (GoodsRules | LedgersAlone);

/** Its lines name products, beside which there may be accounts. */
interface GoodsRules {
  product: ProductRule;
  editor: EditorRule;
}

/** All its lines name accounts, those of a stored document too. */
interface LedgersAlone {
  product?: undefined;
  editor?: undefined;
  lines: { ledgers: LedgerRule };
}

interface DocumentRules {
  /** Where the service keeps the documents: `sales-quotations`. */
  path: string;
  /** Where it keeps the lists of the form: `form-data/sales-quotation`. */
  formData: string;
  /** The voucher code until the service names another. */
  code: string;
  /**
   * Sends the form's own code, whatever the service names: with the totals alone, or always. `stored`: a
   * document that was saved under another code keeps it.
   */
  keepsCode?: 'totals' | 'always' | 'stored';
  /** Decides rounding, tax classes, prices of taken lines and the side of new terms. */
  side: 'sales' | 'purchase';
  /** Reads the stored document out of an answer that does not hold it in the usual place or words. */
  record?: (answer: unknown) => StoredDocument | null;

  number: DocumentNumberRule;
  taxClass: TaxClassRule;
  party: PartyRule;
  /** Left out, the goods go wherever the party is. */
  shipTo?: ShipToRule;
  header: HeaderRule;
  lines: LineRule;
  sources?: SourceRule;
  /** Left out, the document has no terms. */
  terms?: TermsRule;
  totals: TotalsRule;

  /** In the order in which the user is told. */
  checks: readonly Check<DocumentValues>[];
  /** What is sent, from what every document sends. */
  body?: (values: DocumentValues, common: CommonBody, context: DocumentContext) => object;
  texts: DocumentTexts;
  saving?: SavingRule;

  /**
   * Where one document is several: the description that holds for these entries, always the same one for the
   * same entries. It is asked with the stored record and after each change.
   */
  variant?: (entries: DocumentEntries) => DocumentForm;
  /** What else changes when the user has changed something; the context is that of the values by now. */
  follow?: (
    values: DocumentValues,
    before: DocumentValues,
    context: DocumentContext,
  ) => Partial<DocumentValues>;
}

/** The header of a document, as the form holds it or as the service does. */
export type DocumentEntries = { readonly [Field in keyof VoucherHeader]?: unknown };

export interface DocumentNumberRule extends NumberRule {
  /** A document that was stored without any number can go on without one. */
  isOptional?: boolean;
}

/** The class that a document has while none is known. */
export interface ClassFields {
  tax_class_id: string;
  tax_type: string;
  tax_class: string;
  sp_acc_id: string;
}

export interface TaxClassRule {
  usual: ClassFields;
  /** For a stored document or a chosen class that lacks some of these; else `usual`. */
  missing?: ClassFields;
  /** Which class of the service's list a new document takes; the first where it lacks that one. */
  startsWith: 'first' | 'default' | 'usual';
  /** The class's type alone decides, not its code. */
  byTypeAlone?: boolean;
  /** The classes of both sides are read: the entries decide between them. */
  ofBothSides?: boolean;
}

export interface PartyRule {
  placeholder: string;
  createLabel: string;
  sheet: ComponentType<CreateSheetProps<Party>>;
  /** Which parties are offered; customers and suppliers when left out. */
  list?: QueryParams;
  /** What the choice shows beside the party's name, or in its place. */
  option: (party: Party) => ShownOption;
  /** What the party list completes where a stored document lacks it. */
  completes: readonly ('party_name' | 'tin_no' | 'state_code')[];
  /** A record may name its party without an id. */
  foundByName?: boolean;
}

/** The sheet that keeps the delivery addresses of a party. */
export interface AddressSheetProps {
  isOpen: boolean;
  onClose: () => void;
  partyId: string;
  partyName: string;
  onChanged: (addresses: readonly DeliveryAddress[]) => void;
}

/** The choice of one of the party's delivery addresses. */
export interface ShipToRule {
  sheet: ComponentType<AddressSheetProps>;
  /** Stands for the address of the party itself. */
  none: string;
  /** In its place while the party has no delivery addresses, and while they are read. */
  empty: string;
  loading: string;
}

/** How a picker shows a record: by its name, unless it says otherwise. */
type ShownOption = Omit<SearchableSelectOption, 'value' | 'label'> & { label?: string };

/** Fields in the order in which they are asked; a 0 at the end means that no price is a price of 0. */
export type PriceFields = readonly (keyof Item | 'mrp' | 'rate' | 0)[];

export interface ProductRule {
  sheet: ComponentType<CreateSheetProps<Item>>;
  option: (item: Item) => ShownOption;
  price: PriceFields;
  /** For a product created from the form, where that differs. */
  createdPrice?: PriceFields;
  /** The product's own rate, asked where no HSN row fits. */
  rate: readonly (keyof Item)[];
  /** The HSN code of a product that has none. Left out, one that tells no rate either keeps that of a new line. */
  withoutHsn?: string;
  /** Whether a chosen product is read once more, for what the list does not tell. */
  readsAgain?: (item: Item) => boolean;
}

type HeaderField = Field<DocumentValues>;

export interface HeaderRule {
  fields: (lookups: DocumentLookups, number: NumberParts) => readonly HeaderField[];
  /** Behind "Show More". */
  more: (lookups: DocumentLookups) => readonly HeaderField[];
  /**
   * What a new document starts with beyond what all have; `given` is a record without id. It comes before
   * what follows from the record's party, and its lines are taxed by the class that the document has then.
   */
  start?: (given: StoredDocument | undefined, context: DocumentContext) => Partial<DocumentValues>;
  /** Fields that not all documents have, from a stored one. */
  read?: (record: StoredDocument, context: DocumentContext) => Partial<VoucherHeader>;
  /** Dates that cannot lie before the document's own. */
  laterDates?: readonly ('delivery_date' | 'due_date')[];
}

export interface LineRule {
  /** New lines name accounts in place of products, in an editor with words of its own. */
  ledgers?: LedgerRule;
  /** Begins with the first unit, the first HSN row or both. */
  startsWith: readonly ('unit' | 'hsn')[];
  /** The rates of an HSN row; every name that rates go by unless said otherwise. */
  hsnRates?: (row: object) => LineRates;
  /** Figures stand in the editor with the firm's decimals; a price alone may be typed with more. */
  fillsFigures?: boolean;
  /** Which of the amounts stored with a line count; all that are there when left out. */
  amountCounts?: (value: unknown) => boolean;
  /** A stored line without an HSN code takes that of the product. */
  completesHsn?: boolean;
  /**
   * Lines of batch-wise and serial-wise products say which lots they move: out of stock on the sales
   * side, into it on the purchase side.
   */
  lots?: LotRule;
  /** Fields of its own on each line, stored, taken or typed, and again when it is taxed anew. */
  own?: (line: DocumentLine, entry: object, context: DocumentContext) => Partial<DocumentLine>;
  /** One entry of `itemData`, from what every document sends. */
  body?: (
    line: DocumentLine,
    common: CommonLineBody,
    context: DocumentContext,
    values: DocumentValues,
  ) => object;
  /** On a card, under the name of the product. */
  details: (line: DocumentLine) => string;
  /** On a card, what the line is taxed with; "GST 18%" when left out. */
  rateText?: (line: DocumentLine) => string;
}

/** What the card of a line says while its lots do not fit its quantity. */
export interface LotRule {
  noBatches: string;
  noSerials: string;
  /** Whether the goods come in (`purchase`) or go out, where that is not what the side says. */
  mode?: LotMode;
}

/** What the editor says of any line. */
interface EditorWords {
  titles: { add: string; edit: string };
  /** The choice of the HSN code and the four rates, with the title of their section. */
  tax?: TaxChoice;
  /** Without a title, the remark stands in the section above. */
  remark: { title?: string; placeholder: string };
  checks: readonly Check<LineEntry>[];
}

export interface EditorRule extends EditorWords {
  /** "Unit (UOM)" when left out. */
  unit?: string;
  price: string;
  discount: string;
  gross: string;
}

export interface TaxChoice {
  title: string;
  hsn: boolean;
  /** `shown`: they follow the HSN code, whose choice tells them, and cannot be typed. */
  rates: boolean | 'shown';
}

/** Lines that name accounts: an amount each, without quantity and stock. */
export interface LedgerRule extends EditorWords {
  /** The button below the lines. */
  add: string;
  sections: { ledger: string; figures: string };
  placeholder: string;
  /** Creates an account that is missing. */
  sheet?: ComponentType<CreateSheetProps<Party>>;
  /** What the choice shows beside the account's name. */
  option: (ledger: Party) => Omit<SearchableSelectOption, 'value' | 'label'>;
  figures: (context: LineContext) => readonly Field<LineEntry>[];
  /** On a card, under the name. */
  details: (line: DocumentLine) => string;
}

/** Earlier documents of the party whose pending lines can be taken over. */
export interface SourceRule {
  /** What the button that unfolds them says of itself. */
  label: string;
  documents: readonly DocumentSource[];
}

export interface DocumentSource extends PendingSource {
  id: string;
  label: string;
  /** The voucher code of the source. */
  sourceCode: string;
  /** The source's own id, where its lines are corrected instead of carried on. */
  corrects?: RecordId;
  iconColor?: string;
  /**
   * Its lines may not know what their goods are taxed with, and how they are kept in stock: they ask the
   * goods for a rate of 0, unless another line of the same document is taxed, and for the stock effect.
   */
  asksProduct?: boolean;
  /** It asks for prices and agrees on none: a price of 0 is that of the goods, also beside priced lines. */
  asksPrices?: boolean;
}

export interface TermsRule {
  side: TermSide;
  /** Where a stored document may keep them, the first that is filled. */
  fields: readonly ('termsConditions' | 'termsData')[];
}

export interface TotalsRule {
  /** The exchange with the service; without it, the document has no totals. */
  calculation?: CalculationRule;
  /** Which one counts where a line stores a discount percentage and an amount that differ. */
  discount?: 'percentage' | 'amount';
  /** A stored document shows the totals that it was saved with until something changes. */
  asStored?: boolean;
  /** The rows of the summary card; without them the totals are sent and not shown. */
  rows?: (totals: Totals, lines: readonly DocumentLine[]) => readonly SummaryRow[];
}

export interface CalculationRule {
  /**
   * Reads the answer; none means that the form works the totals out itself. The expenses are to be added
   * to a net amount that the answer does not name.
   */
  read: (answer: unknown, places: number, expenses: number) => ToldTotals | undefined;
  /** What is asked, from what every document asks. */
  body?: (
    values: DocumentValues,
    common: TransactionCalculateRequest,
  ) => TransactionCalculateRequest;
  /** One line of the request, from what every document sends. */
  line?: (line: DocumentLine, common: CalculatedLineBody) => object;
}

export interface ToldTotals extends Totals {
  /** The lines with the amounts that the service gives them. They count where all of them have come. */
  lines?: readonly object[];
}

export interface DocumentTexts {
  titles: {
    new: string;
    edit: (number: string, id: string, document: StoredDocument) => string;
    /** Left out, the document is not revised. */
    revise?: (number: string, id: string) => string;
  };
  sections: { party: string; lines: string; header: string; totals: string };
  /** Heads the refusals; "Validation Required" when left out. */
  alert?: string;
  created: string;
  updated: string;
  revised?: string;
  failed: string;
  /** Begin the diagnostic lines of failures. */
  logs: { lookups: string; details: string; totals: string; save: string };
}

export interface SavingRule {
  /** Milliseconds between the notice of success and the opener's turn; 500 when left out. */
  pause?: number;
  /** Where a refusal is told; an alert when left out. */
  refusal?: 'alert' | 'notice';
  /** What else is to be asked first; it may depend on a read. */
  question?: (values: DocumentValues) => Promise<Question | undefined>;
}
