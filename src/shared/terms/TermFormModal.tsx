/*
 * Draws the sheet with the fields of one term, for adding or for changing it. The outer component
 * decides whether there is a form at all and gives it a key for the present opening; the inner one
 * hands what the form hook returns to the sheet and to the fields.
 */
import { FormFields, FormSection } from '../form/FormFields';
import { FormSheet } from '../form/FormSheet';
import type { Field } from '../form/fields';
import { useOpening } from '../form/opening';
import { type RecordFormProps, useRecordForm } from '../form/record-form';
import type { TermEntry, TermSide } from './document-terms';
import { type TermValues, termForm, termSides } from './term-form';

export interface TermFormModalProps extends RecordFormProps<TermEntry> {
  /** What a new term is for, until the user says otherwise. */
  defaultTypes?: readonly TermSide[];
}

/** Adds a term to the firm's list, or changes one. */
export function TermFormModal(props: TermFormModalProps) {
  // While this number is 0 nothing is drawn. As it is also the key, a new number makes React drop
  // the old form with its state and mount another.
  const opening = useOpening(props.isOpen, props.initialData);
  return opening > 0 && <TermForm key={opening} {...props} />;
}

function TermForm({ defaultTypes = [], ...props }: TermFormModalProps) {
  const { id, sheet, fields } = useRecordForm(termForm(defaultTypes), props);
  return (
    <FormSheet {...sheet} title={id ? 'Update Term' : 'Add Term'}>
      <FormSection title="Term & Condition Details">
        <FormFields fields={termFields} {...fields} />
      </FormSection>
    </FormSheet>
  );
}

/**
 * Kept outside the component, so that each render passes the same list. The values of the last
 * field are the texts "0" and "1", not numbers.
 */
const termFields: readonly Field<TermValues>[] = [
  {
    kind: 'text',
    key: 'title',
    label: 'Title',
    required: true,
    placeholder: 'Tap to Enter',
    width: 'full',
  },
  {
    kind: 'long-text',
    key: 'conditions',
    label: 'Conditions',
    required: true,
    rows: 3,
    placeholder: 'Enter terms and conditions text...',
    width: 'full',
  },
  {
    kind: 'ticks',
    key: 'sides',
    label: 'Applicable Type',
    required: true,
    width: 'half',
    options: termSides.map((side) => ({ value: side, label: side })),
  },
  {
    kind: 'segment',
    key: 'isDefault',
    label: 'Is Default',
    width: 'half',
    options: [
      { value: '0', label: 'No' },
      { value: '1', label: 'Yes' },
    ],
  },
];
