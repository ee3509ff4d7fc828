/*
 * Pins down which letters the two case helpers change and which stay as typed.
 */
import { expect, test } from 'vitest';
import { inSentence, titleCase } from './wording';

test('names and abbreviations keep their capitals', () => {
  expect(titleCase("ravi KUMAR o'neil-shah")).toBe("Ravi KUMAR O'neil-shah");
  expect(inSentence('GST Payment')).toBe('GST payment');
});
