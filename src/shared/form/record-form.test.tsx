// @vitest-environment happy-dom
import { QueryClientProvider } from '@tanstack/react-query';
import { act } from 'react';
import { createRoot } from 'react-dom/client';
import { expect, test, vi } from 'vitest';
import { apiClient } from '@/core/api-client';
import { isRecord } from '@/core/json';
import { queryClient } from '../reads';
import { type RecordForm, type RecordFormState, useRecordForm } from './record-form';

interface Voucher {
  id: number;
  remark: string;
}

const form: RecordForm<Voucher, Voucher> = {
  path: 'vouchers',
  record: (answer, row) =>
    isRecord(answer) ? (answer as unknown as Voucher) : row.remark ? row : undefined,
  start: (voucher = { id: 0, remark: '' }) => voucher,
  checks: [],
  body: (values) => values,
  texts: { alert: '', created: '', updated: '', failed: '' },
  notice: 0,
  closing: 0,
};

let state: RecordFormState<Voucher, Voucher>;

function VoucherForm({ row }: { row: Voucher }) {
  state = useRecordForm(form, { isOpen: true, onClose: () => {}, initialData: row });
  return null;
}

test.each([
  ['the stored record', { id: 7, remark: 'stored' }, 'row', 'stored', false],
  ['the row, where the answer is empty', [], 'row', 'row', false],
  ['nothing, where the row will not do either', null, '', '', true],
])('a form opens on %s', async (_, answer, remark, shown, isFailed) => {
  vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true);
  vi.spyOn(apiClient, 'get').mockResolvedValue(answer);
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const root = createRoot(document.createElement('div'));
  await act(() =>
    root.render(
      <QueryClientProvider client={queryClient}>
        <VoucherForm row={{ id: 7, remark }} />
      </QueryClientProvider>,
    ),
  );
  await act(() => vi.waitUntil(() => !state.sheet.read?.isLoading));
  expect(state.values.remark).toBe(shown);
  expect(Boolean(state.sheet.read?.error)).toBe(isFailed);
  await act(() => root.unmount());
});
