import { firstList } from './answers';
import type { PaginatedResult, PaginationMeta, QueryParams } from './api-types';
import { isRecord } from './json';

/** Numbers arrive as texts too; what is missing, zero or no number takes the default. */
const numberOr = (value: unknown, otherwise: number) => Number(value) || otherwise;

function statedMeta(meta: Record<string, unknown>): PaginationMeta {
  return {
    total: numberOr(meta.total, 0),
    page: numberOr(meta.page, 1),
    per_page: numberOr(meta.per_page, 25),
    last_page: numberOr(meta.last_page, 1),
    offset: numberOr(meta.offset, 0),
  };
}

function metaFromOffset(payload: Record<string, unknown>): PaginationMeta {
  const total = numberOr(payload.total, 0);
  const perPage = numberOr(payload.limit, 25);
  const offset = numberOr(payload.offset, 0);
  return {
    total,
    page: Math.floor(offset / perPage) + 1,
    per_page: perPage,
    last_page: Math.max(1, Math.ceil(total / perPage)),
    offset,
  };
}

/**
 * A list answers to `data` with itself, so that callers may read its rows either way. Both members
 * stay out of sight of copies and comparisons.
 */
function withMeta(payload: unknown, meta: PaginationMeta): unknown {
  if (Array.isArray(payload)) {
    return Object.defineProperties(payload, { meta: { value: meta }, data: { value: payload } });
  }
  return isRecord(payload) ? Object.assign(payload, { meta }) : payload;
}

/** What a caller of a read gets from the answer: its payload, with page information when paged. */
export function payloadOf(answer: unknown): unknown {
  const payload = isRecord(answer) && 'data' in answer ? answer.data : answer;
  if (isRecord(answer) && isRecord(answer.meta)) return withMeta(payload, statedMeta(answer.meta));
  if (!isRecord(payload) || !('total' in payload && ('limit' in payload || 'rows' in payload))) {
    return payload;
  }
  const rows = Array.isArray(payload.rows) ? payload.rows : payload;
  return withMeta(rows, metaFromOffset(payload));
}

export function paginated<Row>(payload: unknown, params: QueryParams): PaginatedResult<Row> {
  const { meta } = (payload ?? {}) as Record<string, unknown>;
  const list = firstList(payload, ['', 'data', 'rows']) as Row[];
  const onePage = {
    total: list.length,
    page: numberOr(params.page, 1),
    per_page: numberOr(params.per_page, 25),
    last_page: 1,
    offset: 0,
  };
  return { data: list, meta: isRecord(meta) ? (meta as unknown as PaginationMeta) : onePage };
}
