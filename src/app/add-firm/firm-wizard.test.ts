// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { FirmWizard } from './firm-wizard';

/**
 * Both contain the PAN ABCDE1234F and differ in the first two digits: 24 leads to state 4030, 27
 * to 4008.
 */
const surat = '24ABCDE1234F1Z5';
const mumbai = '27ABCDE1234F1Z5';
/**
 * Must equal what draftKey makes for user 7, whom beforeEach signs in.
 */
const draftKey = 'nv_add_firm_draft_7';

type Answer = (body: object, status?: number) => void;
/** The look-ups that wait for their answer, by GSTIN. */
const asked: { gstin: string; answer: Answer; fail: (reason?: Error) => void }[] = [];

beforeEach(() => {
  vi.useFakeTimers();
  asked.length = 0;
  localStorage.clear();
  // The session has to be stored before a wizard is made, because the constructor already picks
  // the key and reads the draft.
  localStorage.setItem('nv_user_session', JSON.stringify({ user: { id: 7 } }));
  vi.stubGlobal('fetch', (address: string) => {
    const gstin = new URL(address).searchParams.get('gstin');
    // Only GSTIN look-ups are left waiting; a request without one fails at once.
    if (!gstin) return Promise.reject(new TypeError('Nobody there'));
    return new Promise<Response>((resolve, reject) => {
      // Each look-up stays open until a test settles it, so the test decides when an answer
      // arrives, even after the GSTIN has changed.
      asked.push({
        gstin,
        answer: (body, status = 200) => resolve(new Response(JSON.stringify(body), { status })),
        fail: (reason = new TypeError('Nobody there')) => reject(reason),
      });
    });
  });
});

// Without this, the storage that one test replaces would still stand in the next.
afterEach(() => vi.unstubAllGlobals());

function openWizard() {
  const wizard = new FirmWizard();
  wizard.open();
  return wizard;
}

async function answerLast(body: object, status?: number) {
  asked.at(-1)?.answer(body, status);
  // Advancing by 0 ms lets the pending promises run without reaching the 500 ms after which the
  // draft is written.
  await vi.advanceTimersByTimeAsync(0);
}

const details = (firm_name: string, more = {}) => ({ status: true, data: { firm_name, ...more } });

test('a GSTIN typed letter by letter is looked up once, and tells PAN and state by itself', async () => {
  const wizard = openWizard();
  // The prefixes grow from 1 to 15 characters, and only the whole one is valid, so a single
  // look-up starts.
  for (let length = 1; length <= mumbai.length; length += 1) {
    wizard.change('tinNo', mumbai.slice(0, length).toLowerCase());
  }
  expect(asked.map(({ gstin }) => gstin)).toEqual([mumbai]);
  expect(wizard.state()).toMatchObject({
    isFetching: true,
    draft: { tinNo: mumbai, panNo: 'ABCDE1234F', stateId: '4008' },
  });
  await answerLast(details(' Deccan Traders ', { address: '', pincode: ' ' }));
  // Two words give two letters each, DE and TR. The name is expected without the blanks around it.
  expect(wizard.state()).toMatchObject({
    isFetching: false,
    draft: {
      firmName: 'Deccan Traders',
      firmCode: 'DETR',
      gstinStatusMsg: 'GST details fetched successfully. - Deccan Traders',
    },
  });
});

test('the answer for a GSTIN that was replaced meanwhile changes nothing', async () => {
  const wizard = openWizard();
  wizard.change('tinNo', surat);
  await answerLast(details('Surat Silk'));
  wizard.change('tinNo', mumbai);
  // Surat is still the last GSTIN fetched and a firm name is there, so no third look-up starts.
  // The last one asked is therefore Mumbai's, and its answer comes too late to count.
  wizard.change('tinNo', surat);
  expect(wizard.state().isFetching).toBe(false);
  await answerLast(details('Mumbai Metals'));
  expect(wizard.state().draft).toMatchObject({ firmName: 'Surat Silk', stateId: '4030' });

  wizard.change('tinNo', mumbai);
  // Still 15 characters long but not valid: the running look-up is ended, no new one begins, and
  // the error outlasts the late answer.
  wizard.change('tinNo', '27ABCDE1234F1Z!');
  await answerLast(details('Mumbai Metals'));
  expect(wizard.state().draft.firmName).toBe('Surat Silk');
  expect(wizard.state().errors.tinNo).toBe('Please enter a valid 15-character GSTIN.');
});

// An id in the answer beats a name, a known name beats the first two digits, and digits without a
// state leave the one in the draft. So 'gujarat ' gives 4030, although 27 alone would give 4008.
test.each([
  ['no state for the first two digits', '97ABCDE1234F1Z5', {}, '4030'],
  ['a name in another spelling', mumbai, { state_name: 'gujarat ' }, '4030'],
  ['a name that nobody knows', mumbai, { state_name: 'Bombay' }, '4008'],
  ['an id', mumbai, { state_id: 4021, state_name: 'Gujarat' }, '4021'],
])('state from %s', async (_, gstin, told, stateId) => {
  const wizard = openWizard();
  wizard.change('tinNo', gstin);
  await answerLast(details('Firm', told));
  expect(wizard.state().draft.stateId).toBe(stateId);
});

/**
 * Returns a function, since the request must fail when the case runs, not when the table is built.
 * Failing a settled request again does nothing, which the long wait relies on in its second call.
 */
const silence = (reason?: Error) => async () => {
  asked.at(-1)?.fail(reason);
  await vi.advanceTimersByTimeAsync(0);
};
const unanswered = 'Failed to fetch GST details. You can still enter details manually.';

// The last number counts the look-ups once next has been called. The first three kinds of failure
// are asked again, while a timeout marks the GSTIN as slow, and next goes on without asking.
test.each([
  ['a refusal', () => answerLast({ status: false, message: 'Unknown.' }), 'Unknown.', 2],
  ['a broken answer', () => answerLast({}, 502), 'Unable to fetch details for this GSTIN.', 2],
  ['silence', silence(), unanswered, 2],
  ['a long wait', silence(new DOMException('Too long', 'TimeoutError')), unanswered, 1],
])('after %s the user goes on by hand', async (_, end, message, lookups) => {
  const wizard = openWizard();
  wizard.change('tinNo', surat);
  await end();
  expect(wizard.state().errors.tinNo).toBe(message);
  // Not awaited yet: where a second look-up is made, next waits for it until end settles it below.
  const goingOn = wizard.next();
  expect(asked).toHaveLength(lookups);
  await end();
  await goingOn;
  expect(wizard.state()).toMatchObject({ errors: {}, draft: { currentStep: 2, tinNo: surat } });
});

test('nobody waits for a GSTIN that he does not have after all', () => {
  const wizard = openWizard();
  wizard.change('tinNo', surat);
  wizard.change('hasGstin', false);
  expect(wizard.state().isFetching).toBe(false);
});

test.each([
  ['is not known', { status: false }, '', ''],
  ['tells less', details('Deccan Traders'), 'Deccan Traders', 'DETR'],
])(
  'where the corrected GSTIN %s, only what was typed is left from before',
  async (_, answer, firmName, firmCode) => {
    const wizard = openWizard();
    wizard.change('tinNo', surat);
    await answerLast(details('Surat Silk', { address: 'Ring Road', village_name: 'Surat' }));
    // The address now differs from what was fetched, so it counts as typed and stays; the village
    // is unchanged and gets cleared.
    wizard.change('address', 'Ring Road 7');
    // Closing writes the draft together with its fetched values, by which the reopened wizard can
    // still tell typed from fetched.
    wizard.close();
    const again = openWizard();
    again.change('tinNo', mumbai);
    await answerLast(answer);
    expect(again.state().draft).toMatchObject({
      firmName,
      firmCode,
      villageName: '',
      address: 'Ring Road 7',
      stateId: '4008',
    });
  },
);

test('a code typed by hand outlives a new name', async () => {
  const wizard = openWizard();
  wizard.change('firmName', 'ABC Trading Co');
  expect(wizard.state().draft.firmCode).toBe('ATC');
  wizard.change('firmCode', 'MINE');
  wizard.change('tinNo', surat);
  await answerLast(details('Surat Silk'));
  expect(wizard.state().draft).toMatchObject({ firmName: 'Surat Silk', firmCode: 'MINE' });
  // An empty code is no longer a manual one, so the next name makes it again: Surat Silk Mills
  // gives SSM.
  wizard.change('firmCode', '');
  wizard.change('firmName', 'Surat Silk Mills');
  expect(wizard.state().draft.firmCode).toBe('SSM');
});

test('everything that is missing is told at once, and each error goes with its cause', async () => {
  const wizard = openWizard();
  wizard.change('hasGstin', false);
  await wizard.next();
  wizard.change('fyStartDate', '');
  await wizard.next();
  // The state is not in the list because a new draft has a default one; the start date is, only
  // because it was cleared above.
  const keys = ['firmName', 'firmCode', 'contactPerson', 'mobileNo', 'fyStartDate'];
  expect(Object.keys(wizard.state().errors)).toEqual(keys);
  expect(wizard.state()).toMatchObject({
    draft: { currentStep: 2 },
    target: { field: 'firmName' },
  });
  wizard.change('firmName', 'Sunrise');
  // The new name also makes the code SUNRIS, so the first two errors go together.
  expect(Object.keys(wizard.state().errors)).toEqual(keys.slice(2));
});

test('a draft survives closing, belongs to its user, and goes with the saved firm', () => {
  const wizard = openWizard();
  wizard.goTo(3);
  wizard.change('bankName', 'Bank of Surat');
  wizard.close();
  const again = openWizard();
  expect(again.state().draft).toMatchObject({ currentStep: 3, bankName: 'Bank of Surat' });

  localStorage.setItem('nv_user_session', JSON.stringify({ user: { id: 8 } }));
  // The new wizard takes the key of user 8, while the one opened before keeps that of user 7 and
  // removes that draft below.
  expect(openWizard().state().draft.bankName).toBe('');

  again.change('bankName', 'Another');
  again.finish();
  // Closing must not bring the draft back: finish has cleared the pending write, and close writes
  // only where one is pending.
  again.close();
  vi.runAllTimers();
  expect(localStorage.getItem(draftKey)).toBeNull();
});

// The first picture exceeds the limit of 2,000,000 characters, so storing it is not even tried.
// The second is within it, but the storage throws above 4000, and the draft is written again
// without pictures.
test.each([
  ['too large for any storage', 3_000_000, Number.POSITIVE_INFINITY],
  ['refused by a full storage', 5000, 4000],
])('a draft %s goes without its pictures', (_, pictureLength, room) => {
  const kept = new Map<string, string>();
  vi.stubGlobal('localStorage', {
    getItem: (key: string) => kept.get(key) ?? null,
    setItem(key: string, text: string) {
      if (text.length > room) throw new DOMException('Full', 'QuotaExceededError');
      kept.set(key, text);
    },
  });
  const wizard = openWizard();
  wizard.change('firmName', 'Sunrise');
  wizard.change('firmLogo', 'x'.repeat(pictureLength));
  vi.runAllTimers();
  // Only the stored copy loses the picture; the open wizard keeps it.
  expect(wizard.state().draft.firmLogo).toHaveLength(pictureLength);
  expect(openWizard().state().draft).toMatchObject({ firmName: 'Sunrise', firmLogo: '' });
});

test('a draft from elsewhere gives only what fits', () => {
  // Each key is judged by itself: 9 is no step, 'no' is text where a boolean belongs, and x is no
  // key of the draft, yet the firm name is kept.
  localStorage.setItem(draftKey, '{"currentStep":9,"hasGstin":"no","firmName":"Sunrise","x":1}');
  const { draft } = openWizard().state();
  expect(draft).toMatchObject({ currentStep: 1, hasGstin: true, firmName: 'Sunrise' });
  expect(draft).not.toHaveProperty('x');
});
