import { firstFilled, textOf } from './answers';
import { blankIfZeroId } from './lookups/form-values';
import { defaultStateId, indianStates } from './lookups/states';
import { getFirmStateCode, openFirm } from './tax-class';

/** Where the open firm sits, as far as the session tells. Most of those it trades with sit in its state. */
export function firmPlace() {
  const code = Number(getFirmStateCode());
  const state = indianStates.find((each) => Number(each.code) === code);
  const firm = openFirm();
  return {
    state_id: textOf(state?.id) || defaultStateId,
    district_name: firstFilled(firm, ['district_name', 'city']),
    city: firstFilled(firm, ['city', 'district_name']),
    pincode: blankIfZeroId(firm.pincode),
  };
}
