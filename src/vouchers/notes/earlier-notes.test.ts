/*
 * Checks when a new note brings up the question whether its voucher was corrected before. Each
 * case changes a few fields of the same entered note, and the stubbed client puts the earlier note
 * on the second of two pages.
 */
import { expect, test, vi } from 'vitest';
import { apiClient } from '@/core/api-client';
import type { DocumentValues } from '@/shared/document-form/document-values';
import { correctedBefore } from './earlier-notes';

/**
 * Its ids are numbers while the entered note holds text, so the match depends on both being
 * compared as text.
 */
const first = {
  ...{ id: 3, trans_number: 'CN/0003', party_id: 5, net_amount: 3780 },
  ...{ ref_id: 40, from_vou_name_s: 'Sale' },
};

test.each([
  ['the same invoice', {}, 'CN/0003 of ₹3,780.00'],
  ['the same invoice, named by its lines alone', { ref_id: '', from_vou_name_s: '' }, 'CN/0003'],
  ['an expense with its id', { from_vou_name_s: 'GExp' }, undefined],
  ['another invoice', { ref_id: '41' }, undefined],
  ['the same invoice, and is stored itself', { id: '3' }, undefined],
])('a note on %s', async (_, entered, told) => {
  // Of a party with more notes than one page holds.
  vi.spyOn(apiClient, 'get').mockImplementation(async (_, { page = 1 } = {}) =>
    Object.assign(page === 2 ? [first] : [], { meta: { page, last_page: 2 } }),
  );
  const lines = [{ trans_main_id: '40', from_vou_name_s: 'Sale' }];
  // The fields of the case come last and replace the usual ones.
  const note = { id: '', party_id: '5', ref_id: '40', from_vou_name_s: 'Sale', lines, ...entered };
  const question = await correctedBefore('credit-notes')(note as unknown as DocumentValues);
  if (told) expect(question?.message).toContain(told);
  else expect(question).toBeUndefined();
});
