/*
 * Draws two forms for trying out the form sheet: one for a new customer, which can open further
 * copies of itself on top, and one that reads a stored record while it is open. Each form keeps
 * its entries in its own state; the fields are constants that only describe them, and each change
 * comes back as a key and a value. A save in the first form runs the checks, then sends the
 * request, and hands back the steps that follow a success. The page decides which of the two is
 * open.
 */
import { useState } from 'react';
import { apiClient } from '@/core/api-client';
import { notify } from '../feedback';
import { useRecord } from '../reads';
import { type Check, firstFailure, missing } from './checks';
import { FormFields, FormSection, focusField } from './FormFields';
import { FormSheet } from './FormSheet';
import type { Field } from './fields';

/**
 * The type of an entry limits the kinds of field that can hold it: a number field needs text, so
 * amounts stay as typed, while a choice may hold a number such as `stateId`.
 */
interface Sample {
  name: string;
  gstin: string;
  pincode: string;
  contactNo: string;
  email: string;
  registration: string;
  since: string;
  stateId: number;
  creditLimit: string;
  balance: string;
  side: string;
  tds: boolean;
  tdsRate: string;
  sameAddress: boolean;
  remark: string;
  password: string;
}

/**
 * Both forms start from this object, so a change must copy it. The pincode passes its check from
 * the start and the name does not: a save without typing stops at the name.
 */
const empty: Sample = {
  name: '',
  gstin: '',
  pincode: '380001',
  contactNo: '',
  email: '',
  registration: '1',
  since: '2026-04-01',
  stateId: 4030,
  creditLimit: '0.00',
  balance: '',
  side: 'Cr',
  tds: false,
  tdsRate: '',
  sameAddress: true,
  remark: '',
  password: '',
};

const basics: Field<Sample>[] = [
  { kind: 'text', key: 'name', label: 'Customer Name', required: true, placeholder: 'Enter name' },
  { kind: 'tel', key: 'contactNo', label: 'Contact No.', placeholder: 'Phone number' },
  { kind: 'email', key: 'email', label: 'Email', placeholder: 'name@example.com' },
  {
    kind: 'choice',
    key: 'registration',
    label: 'Reg. Type',
    options: [
      { value: '1', label: '1 - Registered' },
      { value: '4', label: '4 - Un-Registered' },
    ],
  },
  {
    kind: 'text',
    key: 'gstin',
    label: 'GSTIN',
    placeholder: '24AAACG0123M1Z5',
    capitals: true,
    // Compared as text, because the option's value is '4' and not 4. Nothing here empties the
    // GSTIN, so one typed earlier stays among the values.
    disabledWhen: ({ registration }) => registration === '4',
  },
  { kind: 'date', key: 'since', label: 'GST Reg. Date' },
];

const terms: Field<Sample>[] = [
  {
    kind: 'choice',
    key: 'stateId',
    label: 'State',
    required: true,
    placeholder: 'Select State',
    options: [
      { value: 4030, label: 'Gujarat (24)' },
      { value: 4008, label: 'Maharashtra (27)' },
    ],
  },
  { kind: 'digits', key: 'pincode', label: 'Pincode', maxLength: 6, width: 'quarter' },
  { kind: 'number', key: 'creditLimit', label: 'Cr. Limit (₹)', width: 'quarter' },
  {
    kind: 'segment',
    key: 'side',
    label: 'Side',
    width: 'quarter',
    options: [
      { value: 'Cr', label: 'CR' },
      { value: 'Dr', label: 'DR' },
    ],
  },
  { kind: 'number', key: 'balance', label: 'Balance', placeholder: '0.00', width: 'quarter' },
  { kind: 'switch', key: 'tds', label: 'TDS', width: 'quarter' },
  {
    kind: 'number',
    key: 'tdsRate',
    label: 'TDS Per. (%)',
    width: 'quarter',
    // Hidden at first, since `tds` starts as false. A rate typed before the switch goes off again
    // stays in the values.
    shownWhen: ({ tds }) => tds,
  },
  { kind: 'password', key: 'password', label: 'Password', width: 'half', autoComplete: 'off' },
  { kind: 'tick', key: 'sameAddress', label: 'Same as Business', width: 'half' },
  { kind: 'long-text', key: 'remark', label: 'Remark', width: 'full' },
];

const checks: Check<Sample>[] = [
  missing('name', 'Customer name is required.'),
  {
    key: 'pincode',
    message: 'Pincode must have 6 digits.',
    // The field takes at most 6 digits, so this catches 0 to 5 of them: '38000' fails, and so does
    // an empty pincode.
    fails: ({ pincode }) => pincode.length !== 6,
  },
];

/** A form of the usual size, which can open itself again on top. */
function SampleForm({
  depth,
  isOpen,
  onClose,
}: {
  depth: number;
  isOpen: boolean;
  onClose(): void;
}) {
  const [values, setValues] = useState(empty);
  // Holds one failure at most. Typing does not clear it; the next save replaces it, or empties it
  // when all checks pass.
  const [failure, setFailure] = useState<ReturnType<typeof firstFailure<Sample>>>();
  const [isNextOpen, setNextOpen] = useState(false);
  // Builds on the current values and not on those last drawn, so two changes in one go are both
  // kept.
  const change = <Key extends keyof Sample>(key: Key, value: Sample[Key]) =>
    setValues((current) => ({ ...current, [key]: value }));
  const shared = {
    values,
    onChange: change,
    errors: failure?.key ? { [failure.key]: failure.message } : {},
  };

  // The next form is drawn even while it is closed, so the depth has to end the nesting: 1 draws
  // 2, 2 draws 3, and 3 draws no other.
  return (
    <>
      {depth < 3 && (
        <SampleForm depth={depth + 1} isOpen={isNextOpen} onClose={() => setNextOpen(false)} />
      )}
      <FormSheet
        isOpen={isOpen}
        title={`Add Customer ${depth}`}
        onClose={onClose}
        onSave={async () => {
          const failed = firstFailure(checks, values);
          setFailure(failed);
          if (failed?.key) focusField(failed.key);
          // Without a function to hand back, nothing here calls `onClose`, and the entries stay
          // for correction.
          if (failed) return undefined;
          // A rejected request leaves `onSave` at this line, so neither the notice nor the closing
          // below is reached.
          await apiClient.post('parties', { party_name: values.name, party_category: 1 });
          return () => {
            notify('Customer saved', { tone: 'success' });
            onClose();
          };
        }}
      >
        <FormSection title="Basic Information">
          <FormFields fields={basics} {...shared} />
        </FormSection>
        <FormSection title="Address & Terms">
          <FormFields fields={terms} {...shared} />
        </FormSection>
        <button type="button" className="nv-button" onClick={() => setNextOpen(true)}>
          Open another
        </button>
      </FormSheet>
    </>
  );
}

function StoredForm({ isOpen, onClose }: { isOpen: boolean; onClose(): void }) {
  // Without a path there is nothing to read, so the record is asked for only while the form is
  // open.
  const read = useRecord(isOpen ? 'parties/1' : undefined, {}, { strict: true });
  const [values, setValues] = useState(empty);
  return (
    <FormSheet
      isOpen={isOpen}
      title="Edit Customer"
      onClose={onClose}
      onSave={() => onClose}
      read={read}
    >
      <FormFields
        fields={basics}
        values={values}
        onChange={(key, value) => setValues((current) => ({ ...current, [key]: value }))}
      />
    </FormSheet>
  );
}

export default function FormSheetSpecimen() {
  // One state for both forms, so they are never open together. Both stay mounted when closed,
  // which keeps what was typed into them.
  const [opened, setOpened] = useState<'new' | 'stored'>();
  const close = () => setOpened(undefined);
  return (
    <main>
      <button type="button" className="nv-button nv-primary" onClick={() => setOpened('new')}>
        Add
      </button>{' '}
      <button type="button" className="nv-button" onClick={() => setOpened('stored')}>
        Edit
      </button>
      <SampleForm depth={1} isOpen={opened === 'new'} onClose={close} />
      <StoredForm isOpen={opened === 'stored'} onClose={close} />
    </main>
  );
}
