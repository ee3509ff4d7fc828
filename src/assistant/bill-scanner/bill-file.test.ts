/*
 * Pins which files pass as bills: exactly 10 MB but not a byte more, a known extension despite an
 * unspecific type, and a nameless format without a type.
 */
import { expect, test } from 'vitest';
import { billFileFault } from './bill-file';

const limit = 10_485_760;

test.each([
  ['bill.pdf', 'application/pdf', limit, undefined],
  ['bill.pdf', 'application/pdf', limit + 1, 'File exceeds 10 MB limit.'],
  ['bill.gif', 'image/gif', 9, 'Supported formats: PDF, JPG, PNG, WebP.'],
  ['BILL.PDF', 'application/octet-stream', 9, undefined],
  ['bill', '', 9, undefined],
])('%s of type "%s" with %i bytes: %s', (name, type, size, fault) =>
  expect(billFileFault({ name, type, size } as File)).toBe(fault),
);
