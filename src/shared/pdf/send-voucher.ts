import { apiClient } from '@/core/api-client';
import type { ApiResponse } from '@/core/api-types';
import type { RecordId } from '@/core/record-id';
import { voucherPath } from './pdf-request';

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
  return apiClient.post(`print/${voucherPath(voucher)}/email`, address ? { email: address } : {});
}

/** Has the service send the PDF by WhatsApp; without a number it goes to the party's own. */
export function whatsappVoucherPdf({
  voucherCode,
  id,
  mobile,
}: SentVoucher & { mobile?: string }): Promise<ApiResponse> {
  const number = mobile?.trim();
  return apiClient.post('notifications/whatsapp/voucher-pdf', {
    id,
    ref_id: id,
    vou_name_s: voucherCode,
    voucher_type: voucherCode,
    ...(number && { mobile: number, phone: number, whatsapp_no: number }),
  });
}
