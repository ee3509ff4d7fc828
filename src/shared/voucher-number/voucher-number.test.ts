/*
 * Checks how a voucher number is written when its user changes a part of it, when the service
 * names the next one, and when a voucher is new. Two rules and two series are combined so that
 * each source of the digit count gets its turn.
 */
import { expect, test } from 'vitest';
import {
  continued,
  firstNumber,
  type NumberRule,
  prefixChoices,
  renumbered,
} from './voucher-number';

/**
 * A/ sets five digits. B/ sets none, so the rule decides there, and without one it is four:
 * B/0003.
 */
const series = [{ vou_prefix: 'A/', vou_no_digit: 5 }, { vou_prefix: 'B/' }];
/**
 * A typed 7 stays A/7 despite the five digits of the series, while a 12 from the service is filled
 * to A/0012.
 */
const unpadded: NumberRule = { letters: 'JV', digits: 1, answeredDigits: 4 };
/**
 * A blank number stays blank and is shown as Auto; a rule without `whenBlank` starts at 1 under
 * another prefix.
 */
const padded: NumberRule = { letters: 'STJV', withoutYear: true, whenBlank: 'Auto' };
const number = { trans_prefix: 'A/', trans_no: 3, trans_number: 'A/00003' };
const blank = { ...number, trans_no: '' };

test.each([
  [
    'typed, filled to the digits of its series',
    { letters: 'CN' },
    number,
    { trans_no: '7' },
    '7',
    'A/00007',
  ],
  ['typed, longer than that', padded, number, { trans_no: '123456' }, '123456', 'A/123456'],
  ['typed, as it is', unpadded, number, { trans_no: '7' }, '7', 'A/7'],
  ['emptied, for the service to give one', padded, number, { trans_no: '' }, '', 'A/Auto'],
  ['under another prefix', { letters: 'CN' }, number, { trans_prefix: 'B/' }, 3, 'B/0003'],
  ['blank under another prefix', unpadded, blank, { trans_prefix: 'B/' }, 1, 'B/1'],
  ['left to the service under another prefix', padded, blank, { trans_prefix: 'B/' }, '', 'B/Auto'],
])('a number %s', (_, rule, before, change, trans_no, trans_number) => {
  expect(renumbered(before, change, rule, series)).toMatchObject({ trans_no, trans_number });
});

// An answer without any number keeps the 3, yet writes it with the four digits for answers.
test.each([
  ['whole', { trans_no: 12, trans_number: 'A-12' }, 12, 'A-12'],
  ['without its prefix', { trans_no: 12 }, 12, 'A/0012'],
  ['not at all', {}, 3, 'A/0003'],
])('the service names the next number %s', (_, next, trans_no, trans_number) => {
  expect(continued(number, next, unpadded, series)).toMatchObject({ trans_no, trans_number });
});

test('the service may write the year into the prefix of a series', () => {
  const next = { trans_prefix: 'A/26-27/', trans_no: 4, trans_number: 'A/26-27/0004' };
  expect(continued(number, next, { letters: 'CN', takesPrefix: true }, series)).toEqual(next);
});

test('a firm without series begins with the letters of the voucher', () => {
  expect(firstNumber(padded, { series: [], next: {} }).trans_number).toBe('STJV/0001');
});

// A prefix outside the series is put in front, so an old voucher can still show its own.
test('the prefixes keep their order whichever is chosen, and an older voucher keeps its own', () => {
  expect(prefixChoices('B/', series, padded)).toEqual(['A/', 'B/']);
  expect(prefixChoices('Old/', series, padded)).toEqual(['Old/', 'A/', 'B/']);
});
