/*
 * Sends firm records through the form entries and back, and tries the rules for picture files and
 * addresses. The round trip runs `firmForm.start` and then `firmForm.body`, so defaults, trimming
 * and capitals are tested without a screen.
 */
import { expect, test } from 'vitest';
import { pictureRefusal, resolveFirmImageUrl } from './firm-pictures';
import { firmForm } from './firm-record';

const sent = (firm: Record<string, unknown>, changes = {}) => {
  // The untouched entries stand for a form just opened; `changes` are laid over them like edits.
  const entries = firmForm.start(firm);
  return firmForm.body({ ...entries, ...changes }, entries, firm);
};

test.each([
  ['nothing', {}, { id: 1, country_id: 101, state_id: 4030, delivery_state_id: 4030, pincode: '' }],
  [
    'no places',
    { id: 7, country_id: 0, state_id: '0' },
    { id: 7, country_id: 101, state_id: 4030 },
  ],
  ['places that are not offered', { country_id: 7, state_id: 99 }, { country_id: 7, state_id: 99 }],
  ['numbers', { pincode: 380009, acc_no: '00123' }, { pincode: '380009', acc_no: '00123' }],
  [
    'codes in small letters',
    { tin_no: '24aaacg', pan_no: 'aazfp', ifsc_code: ' sbin0 ' },
    { tin_no: '24aaacg', pan_no: 'AAZFP', ifsc_code: 'SBIN0' },
  ],
  [
    'pictures',
    { firm_logo: '/up/a b.png', auth_sign: null },
    { firm_logo: '/up/a b.png', auth_sign: null },
  ],
])('a record with %s goes back complete', (_, firm, expected) => {
  // Compares just the members that a case lists; the others may hold anything.
  expect(sent(firm)).toMatchObject(expected);
});

test('a picture that was taken away goes out as none', () => {
  expect(sent({ firm_logo: 'logo.png' }, { firm_logo: '' })).toMatchObject({ firm_logo: null });
});

// The limit itself passes: 5 * 1024 * 1024 is 5,242,880 bytes, and one byte more is refused.
test.each([
  ['image/png', 5_242_880, undefined],
  ['IMAGE/JPG', 1, undefined],
  ['image/png', 5_242_881, 'Firm Logo file size should be less than 5MB.'],
  ['image/svg+xml', 1, 'Firm Logo must be an image file (PNG, JPG, JPEG, GIF, WEBP).'],
  ['', 1, 'Firm Logo must be an image file (PNG, JPG, JPEG, GIF, WEBP).'],
])('a file of type "%s" with %i bytes', (type, size, refusal) => {
  expect(pictureRefusal({ type, size }, 'Firm Logo')).toBe(refusal);
});

test('a stored picture is loaded from the service, whatever slashes its path begins with', () => {
  const url = resolveFirmImageUrl('//uploads/logo.png');
  // Exactly one slash may join the service address and the path, though the value began with two.
  expect(url).toMatch(/^http[^ ]+[^/]\/uploads\/logo\.png$/);
  expect(resolveFirmImageUrl(url)).toBe(url);
  expect(resolveFirmImageUrl('')).toBe('');
});
