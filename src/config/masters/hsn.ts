/*
 * Describes the HSN master: the form that edits a code with its tax rates, and the list that shows
 * the codes. Rates come in as stored decimals, are held as plain text while they are edited, and
 * go out as numbers. The form description is turned into a component by masterForm, which the list
 * then carries as its form, so the form has to be defined before the list. The list description
 * goes through listScreen to become the default export.
 */
import { textOf } from '@/core/answers';
import { formatDate } from '@/core/dates';
import { type DecimalInput, multiplyDecimal, normalizeDecimal, toNumber } from '@/core/decimal';
import type { HsnCode } from '@/core/product';
import type { RecordId } from '@/core/record-id';
import { missing } from '@/shared/form/checks';
import type { NumberField } from '@/shared/form/fields';
import { type MasterForm, masterForm } from '@/shared/form/master-form';
import { listScreen } from '@/shared/list/ListScreen';
import type { ListDescription } from '@/shared/list/list-description';

interface HsnRecord extends HsnCode {
  id: RecordId;
  created_at?: string | null;
}

interface HsnEntries {
  hsn: string;
  description: string;
  /** IGST, CGST, SGST and CESS in percent. */
  tax_1_per: string;
  tax_2_per: string;
  tax_3_per: string;
  tax_4_per: string;
}

/** 18 for "18.00", 0 for a missing rate. */
function plainRate(rate: DecimalInput): string {
  return normalizeDecimal(toNumber(rate));
}

/**
 * A rate that is missing or empty stays an empty field instead of becoming 0, while a stored
 * "18.00" is entered as "18". plainRate alone could not tell the two apart.
 */
function storedRate(rate: DecimalInput): string {
  return textOf(rate) && plainRate(rate);
}

function rateField(
  key: 'tax_1_per' | 'tax_2_per' | 'tax_3_per' | 'tax_4_per',
  label: string,
): NumberField<HsnEntries> {
  return { kind: 'number', key, label, placeholder: '0.00', width: 'quarter' };
}

export const hsnForm: MasterForm<HsnEntries, HsnRecord> = {
  noun: 'HSN',
  path: 'hsn',
  name: 'hsn',
  start: (code) => ({
    hsn: textOf(code?.hsn),
    description: textOf(code?.description),
    tax_1_per: storedRate(code?.tax_1_per),
    tax_2_per: storedRate(code?.tax_2_per),
    tax_3_per: storedRate(code?.tax_3_per),
    tax_4_per: storedRate(code?.tax_4_per),
  }),
  follow({ tax_1_per }, changed) {
    // Only a new IGST rate moves the other two, so a CGST typed afterwards stands until IGST
    // changes again. An emptied or zero IGST leaves both halves as they are.
    if (changed !== 'tax_1_per' || toNumber(tax_1_per) <= 0) return {};
    // IGST 18 gives 9 and 9, and 0.25 gives 0.125 twice. CESS is not derived.
    const half = plainRate(multiplyDecimal(tax_1_per, 0.5));
    return { tax_2_per: half, tax_3_per: half };
  },
  sections: () => [
    {
      title: 'HSN Details',
      fields: [
        {
          kind: 'text',
          key: 'hsn',
          label: 'HSN Code',
          required: true,
          placeholder: 'Tap to Enter',
        },
        {
          kind: 'text',
          key: 'description',
          label: 'Description',
          placeholder: 'Tap to Enter',
          width: 'two-thirds',
        },
      ],
    },
    {
      title: 'Tax Rates',
      fields: [
        rateField('tax_1_per', 'IGST (%)'),
        rateField('tax_2_per', 'CGST (%)'),
        rateField('tax_3_per', 'SGST (%)'),
        rateField('tax_4_per', 'CESS (%)'),
      ],
    },
  ],
  checks: [missing('hsn', 'HSN Code is required.')],
  // With an empty id the spread adds nothing, so a new record is sent without an id key. Rates
  // left empty go out as 0.
  body: (entries, id) => ({
    ...(id && { id: Number(id) }),
    type: 'HSN',
    hsn: entries.hsn.trim(),
    description: entries.description.trim(),
    tax_1_per: toNumber(entries.tax_1_per),
    tax_2_per: toNumber(entries.tax_2_per),
    tax_3_per: toNumber(entries.tax_3_per),
    tax_4_per: toNumber(entries.tax_4_per),
  }),
};

const HsnMasterForm = masterForm(hsnForm);

export const hsnList: ListDescription<HsnRecord> = {
  title: 'HSN Master',
  moduleCode: 'hsn_master',
  noun: 'HSN',
  searchPlaceholder: 'Search HSN code or description...',
  noticeDuration: 1800,
  texts: {
    deleteQuestion: ({ hsn }) => `Are you sure you want to delete HSN code "${textOf(hsn)}"?`,
    loadFailed: 'Failed to load HSN codes:',
  },
  path: 'hsn',
  row({ hsn, description, tax_1_per, tax_2_per, tax_3_per, tax_4_per, created_at }) {
    // Unlike in the form, a missing rate is shown here as 0%.
    const igst = plainRate(tax_1_per);
    return {
      title: `HSN: ${textOf(hsn)}`,
      subtitle: textOf(description) || 'No description',
      amount: `${igst}% GST`,
      date: formatDate(created_at, ''),
      badge: `${igst}%`,
      badgeColor: toNumber(tax_1_per) > 0 ? 'primary' : 'medium',
      details: [
        { label: 'Description', value: textOf(description) || '-' },
        { label: 'IGST', value: `${igst}%` },
        { label: 'CGST', value: `${plainRate(tax_2_per)}%` },
        { label: 'SGST', value: `${plainRate(tax_3_per)}%` },
        { label: 'CESS', value: `${plainRate(tax_4_per)}%` },
      ],
    };
  },
  canDelete: () => true,
  form: HsnMasterForm,
};

const HsnMasterList = listScreen(hsnList);
export default HsnMasterList;
