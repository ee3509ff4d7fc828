/*
 * Pins down how findings and headline figures are worded and coloured, using small hand-made
 * results. The cases lean on the edges: mixed case, missing fields, zero amounts and unlisted
 * states.
 */
import { expect, test } from 'vitest';
import { findingHead, headlines } from './forensic-findings';

// A clean status overrules even a critical severity. Amounts of 0 and '' leave the note without a
// figure, and a finding without severity gets an empty badge and the success tone.
test.each([
  [{ status: 'clean', severity: 'CRITICAL' }, ['success', 'CLEAN', 'clean']],
  [
    { status: 'FOUND', severity: 'critical', discrepancyAmount: 5000 },
    ['danger', 'critical', 'FOUND · ₹5,000.00'],
  ],
  [{ status: 'FOUND', severity: 'Warning', discrepancyAmount: 0 }, ['warning', 'Warning', 'FOUND']],
  [{ status: 'NOTE', severity: 'INFO', discrepancyAmount: '' }, ['primary', 'INFO', 'NOTE']],
  [{ status: 'FOUND' }, ['success', '', 'FOUND']],
])('%j is told as %j', (finding, told) => {
  const { tone, badge, note } = findingHead(finding);
  expect([tone, badge, note]).toEqual(told);
});

test('each kind of finding has an icon of its own', () => {
  const kinds = ['CRITICAL', 'WARNING', 'INFO'].map((severity) => ({ status: 'FOUND', severity }));
  const icons = [{ status: 'Clean' }, ...kinds].map((finding) => findingHead(finding).icon);
  // A set drops duplicates, so two kinds sharing an icon would bring the size below 4.
  expect(new Set(icons).size).toBe(4);
});

// An empty balance sheet result must come out as danger although its amount reads as ₹0.00.
test.each([
  ['bs', { totalDiffAmount: 0, imbalanceSide: 'None' }, 'Discrepancy (None) ₹0.00 success'],
  ['bs', {}, 'Discrepancy () ₹0.00 danger'],
  ['tb', { status: 'BALANCED' }, 'Net Variance (BALANCED) ₹0.00 success'],
  ['tb', { status: 'OFF', netVariance: -5 }, 'Net Variance (OFF) -₹5.00 danger'],
  ['pnl', { financialHealth: 'MODERATE_RISK' }, 'Financial Health MODERATE_RISK warning'],
  ['pnl', { financialHealth: 'RISK' }, 'Financial Health RISK danger'],
] as const)('%s of %j begins with %s', (mode, result, text) => {
  const [first] = headlines[mode](result);
  expect(`${first?.label} ${first?.value} ${first?.tone}`).toBe(text);
});

test('margins have one decimal, also one that is not told', () => {
  // The first figure, the financial health, is skipped. The net margin is left out on purpose of
  // the input, to show 0.0%.
  const [, gross, net] = headlines.pnl({ grossMarginPct: 12.34, netProfit: -1 });
  expect([gross?.label, net?.label, net?.tone]).toEqual([
    'Gross Margin (12.3%)',
    'Net Profit (0.0%)',
    'danger',
  ]);
});
