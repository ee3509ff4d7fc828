/*
 * Asks the service for what a document lacks: its addresses, its transporter and the distance
 * between two pincodes. The first two return partial entries, ready to be merged into a draft, and
 * leave out what is unknown. The distance comes with a message and a tone instead, since its
 * failure is told to the user.
 */
import { messageOf } from '@/core/answer-signals';
import { textOf } from '@/core/answers';
import { apiClient } from '@/core/api-client';
import { readCatalogue } from '@/core/catalogue';
import { type JsonRecord, recordOf } from '@/core/json';
import { blankIfZeroId } from '@/core/lookups/form-values';
import { answerInTime } from '@/core/patience';
import { findById, type RecordId } from '@/core/record-id';
import type { Tone } from '../feedback';
import { addressesIn, type EBillEntries } from './e-bill-entries';
import { formatApiValidationErrors } from './e-bill-failures';
import { eBillPartyId } from './e-documents';

interface EBillAddressLookup {
  inv_id: unknown;
  party_id: unknown;
  transaction_type: string;
  document_type: string;
}

/** The addresses that the service has for a document under a type of transaction; none when it fails. */
export async function lookupEbillAddresses(
  record: JsonRecord,
  document_type: string,
  transaction_type: string,
): Promise<Partial<EBillEntries>> {
  const question: EBillAddressLookup = {
    inv_id: record.id,
    party_id: eBillPartyId(record) ?? '',
    transaction_type,
    document_type,
  };
  // A failed request counts as nothing found, so the prefilled entries stand.
  try {
    const answer = await answerInTime(apiClient.post('ebill/eway-address', question));
    // The addresses may lie under `data` or directly in the answer.
    return addressesIn(recordOf(answer.data ?? answer));
  } catch {
    return {};
  }
}

/** The transporter whose record a document names, as the portals know him; none when there is no such record. */
export async function lookupTransporter({
  transport_id,
}: JsonRecord): Promise<Partial<EBillEntries>> {
  // A blank or zero id names no transporter, so the catalogue is not read.
  if (!blankIfZeroId(transport_id)) return {};
  // A catalogue that cannot be read becomes an empty list, which then finds nobody.
  const transports = await answerInTime(readCatalogue<Transport>('transports')).catch(() => []);
  const found = findById(transports, transport_id);
  const id = textOf(found?.transport_id).toUpperCase();
  const name = textOf(found?.transport_name);
  // Blank fields are left out, as merging them would wipe what the document already tells.
  return { ...(id && { transport_id: id }), ...(name && { transport_name: name }) };
}

interface Transport {
  id: RecordId;
  transport_id?: string | null;
  transport_name?: string | null;
}

export interface FoundDistance {
  /** In kilometres; empty when none was found. */
  distance: string;
  message: string;
  tone: Tone;
}

/** The way between two pincodes. It never raises. */
export async function calculateEbillDistance(
  from_pincode: string,
  to_pincode: string,
): Promise<FoundDistance> {
  try {
    const answer = await answerInTime(
      apiClient.post('ebill/distance', { from_pincode, to_pincode }),
    );
    const { distance_km, distance: inner } = recordOf(answer.data);
    // The first that is a number other than zero counts: with a distance_km of 0 and an outer
    // distance of '12.5', 12.5 is taken.
    const found = [distance_km, recordOf(answer).distance, inner].find(Number);
    if (found) {
      const distance = textOf(found);
      return { distance, message: `Distance calculated: ${distance} Km.`, tone: 'success' };
    }
    const message =
      messageOf(answer) || 'Could not auto-calculate distance. Please enter manually.';
    // The request succeeded but brought no usable distance, so this is a warning with the
    // service's own words, if any.
    return { distance: '', message, tone: 'warning' };
  } catch (failure) {
    // Asking for a distance files nothing, so mayBeDone stays false.
    const { toastMessage } = formatApiValidationErrors(failure);
    return { distance: '', message: toastMessage, tone: 'warning' };
  }
}
