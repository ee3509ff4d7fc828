import { useSyncExternalStore } from 'react';
import { clampDecimals, finestPlaces } from './decimal-places';
import { isRecord, type JsonRecord, parseJson, recordOf } from './json';
import { userData } from './user-storage';

/**
 * The open firm's settings as the service sends them, in sections. Members that nothing here reads
 * pass through untouched.
 */
export interface FirmSettings {
  GENERAL?: JsonRecord;
  PURCHASE?: JsonRecord;
  SALES?: JsonRecord;
  FIRM?: JsonRecord;
  financial_years?: unknown;
  [member: string]: unknown;
}

/** How many decimals the firm writes. */
export interface FirmPlaces {
  amount_decimal: number;
  qty_decimal: number;
  percentage_decimal: number;
}

/** What screens read: every value present and within its limits. */
export interface FirmSettingsSummary extends FirmPlaces {
  /** Of what is typed. A user who may not read how many the firm writes has nothing cut. */
  typedPlaces: FirmPlaces;
  /** 1 to the nearest whole amount, 2 up, 3 down, anything else no round-off. */
  purchase_apply_round: number;
  sales_apply_round: number;
  expiry_wise_stock: number;
  /** Whether batches are entered with their expiry date. A user who may not read that is offered it. */
  offersExpiry: boolean;
  item_option_fields: readonly string[];
}

/** Two keys hold the same record; readers take the first that is there. */
const storageKeys = ['firm_settings', 'nv_firm_settings'] as const;

const changeNotification = 'firm-settings-updated';

/** The summary made last, and the stored text that it was made from. */
let latest: { text: string | null; summary: FirmSettingsSummary } | undefined;

/** While one piece of work goes on nobody else can change them, and a long report asks for each of its figures. */
let isLatest = false;

/** Tells whether the settings have been changed since, in whichever window. */
export function settingsMark(): unknown {
  return storedText();
}

/** The stored settings record, empty when there is none. */
export function readFirmSettings(): FirmSettings {
  return settingsIn(storedText());
}

/** The settings summary for screens and calculations. Cheap: parsed again only after a change. */
export function getFirmSettings(): FirmSettingsSummary {
  if (latest && isLatest) return latest.summary;
  const text = storedText();
  if (text !== latest?.text) latest = { text, summary: summarize(settingsIn(text)) };
  isLatest = true;
  queueMicrotask(() => {
    isLatest = false;
  });
  return latest.summary;
}

/** The settings summary of the moment; the screen draws anew when any window changes it. */
export function useFirmSettings(): FirmSettingsSummary {
  return useSyncExternalStore(followChanges, getFirmSettings);
}

/** Lays a partial record over the stored one, section by section, and tells every screen. */
export function saveFirmSettings(change: FirmSettings): FirmSettings {
  const merged: FirmSettings = { ...readFirmSettings() };
  for (const [member, value] of Object.entries(change)) {
    const stored = merged[member];
    merged[member] = isRecord(value) && isRecord(stored) ? { ...stored, ...value } : value;
  }
  replaceFirmSettings(merged);
  return merged;
}

/** Stores a whole record as the service has answered it, and tells every screen. */
export function replaceFirmSettings(record: FirmSettings): void {
  for (const key of storageKeys) userData.write(key, record);
  notifyFirmSettingsChanged();
}

/** Another firm has settings of its own. */
export function clearFirmSettings(): void {
  userData.remove(...storageKeys);
  notifyFirmSettingsChanged();
}

export function notifyFirmSettingsChanged(): void {
  isLatest = false;
  try {
    window.dispatchEvent(new Event(changeNotification));
  } catch {
    // No window, nobody to tell.
  }
}

/** The texts of a list, or of a text with commas; blanks around them and empty ones dropped. */
export function parseSettingList(value: unknown): string[] {
  const items = typeof value === 'string' ? value.split(',') : Array.isArray(value) ? value : [];
  return items.map((item) => String(item ?? '').trim()).filter((item) => item !== '');
}

function storedText(): string | null {
  return userData.read(storageKeys[0]) ?? userData.read(storageKeys[1]);
}

function settingsIn(text: string | null): FirmSettings {
  const stored = parseJson(text);
  if (!isRecord(stored)) return {};
  return isRecord(stored.data) ? stored.data : stored;
}

function summarize(record: FirmSettings): FirmSettingsSummary {
  const section = (name: string) => recordOf(record[name]);
  const general = section('GENERAL');
  const places = (whenUnset?: number): FirmPlaces => ({
    amount_decimal: clampDecimals(general.amount_decimal, whenUnset),
    qty_decimal: clampDecimals(general.qty_decimal, whenUnset),
    percentage_decimal: clampDecimals(general.percentage_decimal, whenUnset),
  });
  const expiry_wise_stock = numberOr(general.expiry_wise_stock, 0);
  return {
    ...places(),
    typedPlaces: places(record.GENERAL ? undefined : finestPlaces),
    purchase_apply_round: numberOr(section('PURCHASE').apply_round, 1),
    sales_apply_round: numberOr(section('SALES').apply_round, 1),
    expiry_wise_stock,
    offersExpiry: !record.GENERAL || expiry_wise_stock === 1,
    item_option_fields: parseSettingList(general.item_option_fields),
  };
}

function numberOr(value: unknown, whenAbsent: number): number {
  return value === undefined ? whenAbsent : Number(value) || 0;
}

function followChanges(onChange: () => void): () => void {
  window.addEventListener(changeNotification, onChange);
  window.addEventListener('storage', onChange);
  return () => {
    window.removeEventListener(changeNotification, onChange);
    window.removeEventListener('storage', onChange);
  };
}
