import { readLink } from '@/core/links';
import { whatsappLink } from '@/shared/record-view/contacts';
import type { VendorFollowup } from './records';

/**
 * Opens a chat with the supplier that holds the message. Without a number the service's own link, with
 * its own message, has to do; nothing where there is none.
 */
export function followupLink(
  { clean_phone, supplier_mobile, whatsapp_url }: VendorFollowup,
  message: string,
): string | undefined {
  const phone = clean_phone || supplier_mobile;
  if (/\d/.test(phone)) return `${whatsappLink(phone)}?text=${encodeURIComponent(message)}`;
  return readLink(whatsapp_url)?.kind === 'outside' ? whatsapp_url : undefined;
}
