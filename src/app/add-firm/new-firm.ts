/*
 * Turns the draft of the wizard into the record to be sent, and reads the new firm out of the
 * answer. The request is built section by section: the lists of fields say which keys of the draft
 * take part, and one helper settles their names, capitals and ids. Nothing here changes the draft;
 * where a value has to differ, a copy with that value is read instead.
 */
import { textOf } from '@/core/answers';
import type { ApiResponse } from '@/core/api-types';
import { isRecord, type JsonRecord, recordOf } from '@/core/json';
import { idOf } from '@/core/session';
import type { AddFirmDraft } from './draft';
import {
  bankDetails,
  basicDetails,
  branding,
  deliveryAddress,
  type FirmSection,
  gstIdentification,
  registeredAddress,
  registrationNumbers,
} from './firm-fields';

/** The record that makes the firm. */
export function newFirmRequest(draft: AddFirmDraft): JsonRecord {
  // The order of the spreads is the order of the keys in the record, so moving one changes what is
  // sent.
  return {
    ...sent(draft, basicDetails),
    ...sent(draft, registeredAddress),
    // What was typed before "No GSTIN" stays in the draft only.
    ...sent({ ...draft, tinNo: draft.hasGstin ? draft.tinNo : '' }, gstIdentification),
    ...sent(draft, registrationNumbers),
    ...sent(draft, bankDetails),
    ...sent(draft, branding),
    print_header: draft.printHeader,
    print_footer: draft.printFooter,
    ...sent(draft.sameDelivery ? withDeliveryAtHome(draft) : draft, deliveryAddress),
  };
}

/**
 * Works on a copy, so that a delivery address typed earlier stays in the draft and counts again
 * once sameDelivery is off.
 */
function withDeliveryAtHome(draft: AddFirmDraft): AddFirmDraft {
  return {
    ...draft,
    deliveryCountryId: draft.countryId,
    deliveryStateId: draft.stateId,
    deliveryDistrictName: draft.districtName,
    deliveryVillageName: draft.villageName,
    deliveryPincode: draft.pincode,
    deliveryAddress: draft.address,
  };
}

function sent(draft: AddFirmDraft, { fields }: FirmSection): JsonRecord {
  const record: JsonRecord = {};
  for (const { key, kind, capitals, idWhenEmpty } of fields) {
    if (kind === 'tick') continue;
    // A key such as fyStartDate becomes fy_start_date.
    const name = key.replace(/[A-Z]/g, (letter) => `_${letter.toLowerCase()}`);
    const text = textOf(draft[key]);
    if (idWhenEmpty) record[name] = idOf(text) || idWhenEmpty;
    else record[name] = capitals ? text.toUpperCase() : text;
  }
  return record;
}

/** The new firm as the answer tells it, which may hold its id in several places, or in none. */
export function savedFirm(answer: ApiResponse): { id?: number; record: JsonRecord } {
  const whole = recordOf(answer);
  const data = recordOf(answer.data);
  const inner = recordOf(data.firm);
  const outer = recordOf(whole.firm);
  // The order decides when several are there: ids within data come before those beside it.
  const ids = [data.id, data.firm_id, inner.id, outer.id, whole.firm_id, whole.id];
  // The innermost record wins, and the whole answer serves only when data holds none. It is chosen
  // apart from the id, so the two may come from different levels: a firm_id of '6' beside a firm
  // without an id still gives 6.
  const record = [data.firm, answer.data, whole].find(isRecord) ?? {};
  return { id: ids.map(idOf).find(Boolean), record };
}
