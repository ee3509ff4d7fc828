import { textOf } from '@/core/answers';

/** The documents that lines were taken from, as a document's header names them. */
export interface SourceRefs {
  /** Voucher codes, joined by commas. */
  fromVouNameS: string;
  /** Document ids, joined by commas. */
  refId: string;
}

interface SourcedLine {
  from_vou_name_s?: string | null;
  trans_main_id?: number | string | null;
}

export function collectSourceRefs(lines: readonly SourcedLine[] | null | undefined): SourceRefs {
  const joined = (values: unknown[]) => [...new Set(values.map(textOf).filter(Boolean))].join(',');
  return {
    fromVouNameS: joined((lines ?? []).map((line) => line.from_vou_name_s)),
    refId: joined((lines ?? []).map((line) => line.trans_main_id)),
  };
}
