import { textOf } from './answers';
import type { DecimalInput } from './decimal';
import { type JsonRecord, recordOf } from './json';
import { blankIfZeroId } from './lookups/form-values';
import { indianStates } from './lookups/states';
import { findById } from './record-id';
import { readStoredSession } from './session';
import { readFirmSettings } from './settings';

/** 1 within the state (CGST and SGST), 2 between states (IGST), 3 no tax. */
export type TaxType = 1 | 2 | 3;

/** The same three, as the screens name them. */
export type TaxMode = 'local' | 'central' | 'none';

/** A tax class of the purchase or sales side, as forms and lookups hold it. */
export interface TaxClass {
  id?: number | string | null;
  /** The class code, such as SALESGSTACC. */
  tax_class?: string | null;
  tax_class_name?: string | null;
  name?: string | null;
  tax_type?: DecimalInput;
  /** The side that the class belongs to. */
  sp_type?: DecimalInput;
  sp_acc_id?: number | string | null;
  is_default?: DecimalInput;
}

/** What the choice of a tax class reads of a party. */
export interface TaxParty {
  tin_no?: string | null;
  gstin?: string | null;
  gst_no?: string | null;
  state_code?: DecimalInput;
  state_id?: number | string | null;
}

export interface TaxClassChoice {
  party: TaxParty | null | undefined;
  taxClasses: readonly TaxClass[] | null | undefined;
  firmStateCode?: DecimalInput;
  /** Keeps to the classes of one side, where the classes tell theirs. */
  spType?: DecimalInput;
}

const taxTypes: Record<string, TaxType> = { '1': 1, '2': 2, '3': 3 };
const taxModes: Record<TaxType, TaxMode> = { 1: 'local', 2: 'central', 3: 'none' };

export function readTaxType(value: unknown): TaxType | undefined {
  return taxTypes[textOf(value)];
}

const interStateCode = /IGST|EXPORTGST/;
const untaxedCode = /TFACC|NONGST|EXEMPT|EXPORTTF/;

/**
 * The class's own type decides, then its code, then the fallback: a form knows the code and the type
 * of its document before the list of classes has arrived.
 */
export function taxTypeOfClass(
  taxClass: TaxClass | null | undefined,
  fallbackType: DecimalInput = '1',
  fallbackCode?: string | null,
): TaxType {
  const own = readTaxType(taxClass?.tax_type);
  if (own) return own;
  const code = (textOf(taxClass?.tax_class) || textOf(fallbackCode)).toUpperCase();
  if (interStateCode.test(code)) return 2;
  if (untaxedCode.test(code)) return 3;
  return readTaxType(fallbackType) ?? 1;
}

export function resolveTaxMode(
  taxClasses: readonly TaxClass[] | null | undefined,
  taxClassId: number | string | null | undefined,
  fallbackType?: DecimalInput,
  fallbackCode?: string | null,
): TaxMode {
  const chosen = taxClasses?.find(({ id }) => textOf(id) === textOf(taxClassId));
  return taxModes[taxTypeOfClass(chosen, fallbackType, fallbackCode)];
}

/** The class that suits where the party sits and whether it is registered. */
export function pickTaxClassForParty(choice: TaxClassChoice): TaxClass | undefined {
  const { party } = choice;
  const classes = classesOfSide(choice.taxClasses ?? [], choice.spType);
  if (!party || classes.length === 0) return undefined;

  const interState = isInterState(party, choice.firmStateCode);
  const candidates = classes.filter((each) => taxTypeOfClass(each) === (interState ? 2 : 1));
  const suits = registeredGstin(party) ? suitsRegistered : suitsUnregistered;
  return (
    candidates.find(suits) ??
    candidates.find(isDefault) ??
    candidates[0] ??
    classes.find(isDefault) ??
    classes[0]
  );
}

/** The GSTIN of a registered party; any other has none. */
export function registeredGstin({ tin_no, gstin, gst_no }: TaxParty): string {
  const told = (textOf(tin_no) || textOf(gstin) || textOf(gst_no)).toUpperCase();
  return told === 'URP' ? '' : told;
}

/** Whether trade with a party crosses a state border, as far as both states are known. */
export function isInterState(party: TaxParty, firmStateCode?: DecimalInput): boolean {
  return tradeType(party, firmStateCode) === 2;
}

/** By which tax goods go to a party or come from it: 2 across a state border. None while a state is unknown. */
export function tradeType(party: TaxParty, firmStateCode?: DecimalInput): 1 | 2 | undefined {
  const partyState = Number(
    blankIfZeroId(party.state_code) ||
      leadingStateCode(registeredGstin(party)) ||
      // The service adds the code of a state; a party that was saved a moment ago has only the id.
      findById(indianStates, party.state_id)?.code,
  );
  const firmState = Number(blankIfZeroId(firmStateCode) || getFirmStateCode());
  if (!(partyState > 0 && firmState > 0)) return undefined;
  return partyState === firmState ? 1 : 2;
}

/** The open firm, as the session tells of it. */
export function openFirm(): JsonRecord {
  const { active_firm, firm } = readStoredSession();
  return recordOf(active_firm ?? firm);
}

/**
 * Whether the open firm is known to have no GSTIN: it may not collect the tax on what it sells. One whose GSTIN
 * nobody has told is no such firm.
 */
export function isFirmUnregistered(): boolean {
  const { firm_gstin, gstin, tin_no } = openFirm();
  const told = [firm_gstin, gstin, tin_no].filter((each) => each !== undefined);
  return told.length > 0 && told.every((each) => !registeredGstin({ gstin: textOf(each) }));
}

/** The GST state code of the open firm, empty when nothing tells it. */
export function getFirmStateCode(): string {
  const session = readStoredSession();
  const firm = openFirm();
  const settings = readFirmSettings();
  return (
    blankIfZeroId(firm.state_code) ||
    blankIfZeroId(session.state_code) ||
    leadingStateCode(textOf(firm.firm_gstin) || textOf(firm.gstin) || textOf(firm.tin_no)) ||
    blankIfZeroId(recordOf(settings.GENERAL).state_code) ||
    blankIfZeroId(recordOf(settings.FIRM).state_code) ||
    blankIfZeroId(settings.state_code)
  );
}

/**
 * The tax classes of one side. A service that does not tell the sides gets all of its classes
 * offered: the user can still choose, where an empty list would stop the document.
 */
export function classesOfSide<T extends { sp_type?: unknown }>(
  classes: readonly T[],
  side: DecimalInput,
): readonly T[] {
  const tellsSide = classes.some((each) => textOf(each.sp_type) !== '');
  if (textOf(side) === '' || !tellsSide) return classes;
  return classes.filter(
    (each) => textOf(each.sp_type) !== '' && Number(each.sp_type) === Number(side),
  );
}

export function suitsRegistered(taxClass: TaxClass): boolean {
  const names = namesOf(taxClass);
  return (names.includes('GST') || isDefault(taxClass)) && !names.includes('URP');
}

function suitsUnregistered(taxClass: TaxClass): boolean {
  return /URP|UNREG/.test(namesOf(taxClass));
}

function namesOf({ tax_class, tax_class_name, name }: TaxClass): string {
  return [tax_class, tax_class_name, name].map(textOf).join(' ').toUpperCase();
}

function isDefault({ is_default }: TaxClass): boolean {
  return textOf(is_default) === '1';
}

function leadingStateCode(gstin: string): string {
  return /^\d\d/.exec(gstin)?.[0] ?? '';
}
