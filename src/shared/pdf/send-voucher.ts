import { apiClient } from '@/core/api-client';
import type { ApiResponse } from '@/core/api-types';
import { longestWait } from '@/core/ask-service';
import type { RecordId } from '@/core/record-id';
import { voucherPath } from './pdf-request';

const asWork = { wait: longestWait.work };

interface SentVoucher {
  voucherCode: string;
  id: RecordId;
}

/** Has the service mail the PDF; without an address it goes to the party's own. */
export function emailVoucherPdf({
  email,
  ...voucher
}: SentVoucher & { email?: string }): Promise<ApiResponse> {
  const address = email?.trim();
  const path = `print/${voucherPath(voucher)}/email`;
  return apiClient.post(path, address ? { email: address } : {}, asWork);
}

/** Has the service send the PDF by WhatsApp; without a number it goes to the party's own. */
export function whatsappVoucherPdf({
  voucherCode,
  id,
  mobile,
}: SentVoucher & { mobile?: string }): Promise<ApiResponse> {
  const number = mobile?.trim();
  return apiClient.post(
    'notifications/whatsapp/voucher-pdf',
    {
      id,
      ref_id: id,
      vou_name_s: voucherCode,
      voucher_type: voucherCode,
      ...(number && { mobile: number, phone: number, whatsapp_no: number }),
    },
    asWork,
  );
}
