import { firstFilled, recordsIn, textOf, unwrapData } from '@/core/answers';
import { apiClient } from '@/core/api-client';
import type { QueryParams } from '@/core/api-types';
import { longestWait } from '@/core/ask-service';
import { type JsonRecord, recordOf } from '@/core/json';
import { blankIfZeroId } from '@/core/lookups/form-values';
import type { OptionalId, RecordId } from '@/core/record-id';
import type { BadgeTone } from '@/shared/Badge';
import { invalidate } from '@/shared/remembered';
import { type ReportReading, readReport } from '@/shared/report/fetchers';
import { parseStoreNumber } from './store-data';

/** How long the stock of each product lasts, as the service has worked it out. */

/** Milliseconds for which the forecaster says something. */
export const noticeDuration = 2800;

interface StatusStyle {
  label: string;
  tone: BadgeTone;
}

const optimal: StatusStyle = { label: 'Optimal', tone: 'success' };

/** The health of a product's stock. */
export const forecastStatusStyles: ReadonlyMap<string, StatusStyle> = new Map([
  ['CRITICAL', { label: 'Critical', tone: 'danger' }],
  ['LOW_STOCK', { label: 'Low Stock', tone: 'warning' }],
  ['OPTIMAL', optimal],
  ['OVERSTOCKED', { label: 'Overstocked', tone: 'secondary' }],
  ['DEAD_STOCK', { label: 'Dead Stock', tone: 'medium' }],
]);

export function statusStyle(status: string): StatusStyle {
  return forecastStatusStyles.get(status) ?? optimal;
}

/** Runs out before more could arrive. */
export function isAtRisk({ status }: Pick<StockForecastItem, 'status'>): boolean {
  return status === 'CRITICAL' || status === 'LOW_STOCK';
}

/** Each filters by its status, the last one by none. */
export const forecastKpiCards = [
  { status: 'CRITICAL', caption: 'Critical', meaning: '< 7 Days' },
  { status: 'LOW_STOCK', caption: 'Low Stock', meaning: '<= 15 Days' },
  { status: 'OPTIMAL', caption: 'Optimal', meaning: 'Safe Inventory' },
  { status: 'OVERSTOCKED', caption: 'Overstocked', meaning: 'Above Max Limit' },
  { status: 'DEAD_STOCK', caption: 'Dead Stock', meaning: 'Zero Velocity' },
  { status: '', caption: 'Total Tracked', meaning: 'Active Items' },
] as const;

/** A product as the forecast tells of it, and as Corvel is asked about it. */
export interface StockForecastItem {
  itemId: RecordId;
  itemCode: string;
  itemName: string;
  categoryName: string;
  unitName: string;
  currentStock: number;
  minStockQty: number;
  maxStockQty: number;
  leadTimeDays: number;
  lookbackDays: number;
  totalSoldQty: number;
  dailySalesVelocity: number;
  /** None for a product that does not sell. */
  daysUntilStockout: number | null;
  stockoutDate: string | null;
  /** May be one that this client does not know. */
  status: string;
  recommendedReorderQty: number;
  preferredPartyId: OptionalId;
  preferredPartyName: string | null;
  lastPurchasePrice: number;
  aiAdvisoryNote: string | null;
}

export interface StockForecastResult {
  items: readonly StockForecastItem[];
  /** The number of products by their status, and of all of them under none. */
  summary: Readonly<Record<string, number>>;
}

export async function fetchStockForecast(
  query: QueryParams,
  reading?: ReportReading,
): Promise<StockForecastResult> {
  const answer = await readReport('reports/stock-forecast', query, reading);
  const items = recordsIn(answer, ['items']).map((row) =>
    forecastItem(row, parseStoreNumber(query.lookback_days)),
  );
  const told = recordOf(answer.summary);
  const counts = forecastKpiCards.map(({ status }) => {
    const counted = status ? items.filter((item) => item.status === status) : items;
    return [status, parseStoreNumber(told[status || 'total'], counted.length)] as const;
  });
  return { items, summary: Object.fromEntries(counts) };
}

/** The service writes its fields in either of two ways. */
function forecastItem(row: JsonRecord, lookback: number): StockForecastItem {
  const field = (name: string) => row[name] ?? row[inSnakeCase(name)];
  const text = (name: string) => firstFilled(row, [name, inSnakeCase(name)]);
  const number = (name: string, otherwise = 0) => parseStoreNumber(field(name), otherwise);
  const days = number('daysUntilStockout', Number.NaN);
  return {
    itemId: idOf(field('itemId') ?? row.id) ?? '',
    itemCode: text('itemCode'),
    itemName: text('itemName') || '-',
    categoryName: text('categoryName') || '-',
    unitName: text('unitName'),
    currentStock: number('currentStock'),
    minStockQty: number('minStockQty'),
    maxStockQty: number('maxStockQty'),
    leadTimeDays: number('leadTimeDays'),
    lookbackDays: number('lookbackDays', lookback),
    totalSoldQty: number('totalSoldQty'),
    dailySalesVelocity: number('dailySalesVelocity'),
    daysUntilStockout: Number.isNaN(days) ? null : days,
    stockoutDate: text('stockoutDate') || null,
    status: text('status') || 'OPTIMAL',
    recommendedReorderQty: number('recommendedReorderQty'),
    preferredPartyId: idOf(field('preferredPartyId')),
    preferredPartyName: text('preferredPartyName') || null,
    lastPurchasePrice: number('lastPurchasePrice'),
    aiAdvisoryNote: text('aiAdvisoryNote') || null,
  };
}

const snakeNames = new Map<string, string>();

/** Each name is worked out once, not anew for thousands of products. */
function inSnakeCase(name: string): string {
  const known = snakeNames.get(name);
  if (known) return known;
  const written = name.replace(/[A-Z]/g, (letter) => `_${letter.toLowerCase()}`);
  snakeNames.set(name, written);
  return written;
}

function idOf(value: unknown): OptionalId {
  return blankIfZeroId(value) ? (value as RecordId) : null;
}

/** The service takes the ids of this report as numbers. */
export function sentId(id: RecordId): RecordId {
  return Number(id) || id;
}

/** What Corvel says about products that run out. */
export interface StockAdvisory {
  demand_trend?: string;
  summary?: string;
  surge_risk_score?: string;
}

export async function requestStockAdvisory(
  items: readonly StockForecastItem[],
): Promise<StockAdvisory> {
  const path = 'reports/stock-forecast/advisory';
  const asked = { critical_items: items };
  const answer = recordOf(
    unwrapData(await apiClient.post(path, asked, { wait: longestWait.work })),
  );
  return {
    demand_trend: textOf(answer.demand_trend),
    summary: textOf(answer.summary),
    surge_risk_score: textOf(answer.surge_risk_score),
  };
}

export async function assignStockSupplier(itemId: RecordId, partyId: RecordId): Promise<void> {
  try {
    await apiClient.post('reports/stock-forecast/assign-supplier', {
      item_id: sentId(itemId),
      party_id: sentId(partyId),
    });
  } finally {
    void invalidate('items');
  }
}
