/*
 * Pins how score and counts are read when they come under either name, as text, as null or not at
 * all, and which flags are hazards.
 */
import { expect, test } from 'vitest';
import { auditCounts, auditScore, isHazardFlag } from './corvel-verdicts';

// In the third case the 0 wins over the 90, since only null or undefined gives way to the second
// name.
test.each([
  [{ complianceScore: 85 }, 'success'],
  [{ complianceScore: null, compliance_score: '84.9' }, 'warning'],
  [{ complianceScore: 0, compliance_score: 90 }, 'warning'],
  [{ complianceScore: null }, undefined],
])('the score of %j is shown in the colour %s', (answer, tone) => {
  expect(auditScore(answer)?.tone).toBe(tone);
});

test('counts are found under either name; one that is missing is 0', () => {
  const counts = auditCounts({ total_vouchers: 40, cleanCount: null, clean_count: 38 });
  expect(counts.map(({ value }) => value)).toEqual(['40', '38', '0', '0']);
});

test.each([
  [true, true],
  ['high', true],
  ['Hazard', true],
  [1, false],
  ['true', false],
  [undefined, false],
])('the flag %j is a hazard: %s', (flag, isHazard) => {
  expect(isHazardFlag(flag)).toBe(isHazard);
});
