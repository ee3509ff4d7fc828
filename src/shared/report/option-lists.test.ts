/*
 * Checks how the rows of an answer become options, with `apiClient.get` replaced by a spy. Each
 * test sets the answer first and then fetches.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { apiClient } from '@/core/api-client';
import { fetchGroupOptions, fetchPartyOptions, fetchTaxClassesForSide } from './option-lists';

afterEach(() => void vi.restoreAllMocks());

/**
 * Answers whatever path is asked for, so the paths themselves are not checked here. A second call
 * replaces the answer of the first.
 */
const answer = (value: unknown) => vi.spyOn(apiClient, 'get').mockResolvedValue(value);

// 9 passes although its side and state are texts, 10 is inactive and 1 is of the other side. 20
// states neither, so it is offered, and is named by its id.
test('only the active tax classes of the wanted side are offered', async () => {
  answer({
    tax_classes: [
      { id: 9, tax_class_name: 'Sales Local GST', sp_type: '2', is_active: '1' },
      { id: 10, tax_class_name: 'Sales Central GST', sp_type: 2, is_active: 0 },
      { id: 1, tax_class_name: 'Purchase Local GST', sp_type: 1, is_active: true },
      { id: 20 },
    ],
  });
  expect(await fetchTaxClassesForSide(2)).toEqual([
    { value: '9', label: 'Sales Local GST' },
    { value: '20', label: 'Tax Class #20' },
  ]);
});

test('groups and parties are read wherever their list lies', async () => {
  answer([{ id: 3, group_name: 'Sundry Debtors' }]);
  expect(await fetchGroupOptions()).toEqual([{ value: '3', label: 'Sundry Debtors' }]);
  answer({ data: { rows: [{ id: 4, name: 'Shree Traders', code: 'C004' }] } });
  const shree = { value: '4', label: 'Shree Traders', code: 'C004', alias: 'C004' };
  expect(await fetchPartyOptions()).toEqual([shree]);
  answer({ items: [{ id: 5, party_name: 'Bright Star' }] });
  const bright = { value: '5', label: 'Bright Star', code: '', alias: '' };
  expect(await fetchPartyOptions()).toEqual([bright]);
  // A text holds no list, which gives no options rather than an error.
  answer('unreadable');
  expect(await fetchPartyOptions()).toEqual([]);
});
