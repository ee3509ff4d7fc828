/*
 * Shows a working list screen of contacts, built from one description that makes use of a form, a
 * view, filters, a table, row actions and dialogs. The description is plain data with callbacks:
 * they turn a party into texts, decide which actions apply to it and send the changes. The form
 * and the view take the party as `initialData`, and the view hands that same party back through
 * `onEdit` and `onDelete`. The default export puts the screen inside a router of its own.
 */
import { calculatorOutline, createOutline, flagOutline, footstepsOutline } from 'ionicons/icons';
import { MemoryRouter } from 'react-router';
import { apiClient } from '@/core/api-client';
import { type Party, partyText } from '@/core/party';
import { recordPath } from '@/core/record-id';
import { inform, notify } from '../feedback';
import { missing } from '../form/checks';
import { FormFields } from '../form/FormFields';
import { FormSheet } from '../form/FormSheet';
import { afresh } from '../form/opening';
import { type RecordFormProps, useRecordForm } from '../form/record-form';
import { ListScreen } from './ListScreen';
import type { ListDescription, ListDialogProps, ListViewProps } from './list-description';

/**
 * The values of the form. Their names are also the keys of the fields and of the check below, and
 * go into the request as they are.
 */
interface Contact {
  party_name: string;
  party_mobile: string;
}

/**
 * `ContactSheet` can be used above its declaration because functions are hoisted. `ContactForm` is
 * a constant and must stay above `contacts`, which reads it while the module loads.
 */
const ContactForm = afresh(ContactSheet, (props) => props.initialData);

function ContactSheet(props: RecordFormProps<Party>) {
  const { sheet, fields } = useRecordForm<Contact, Party>(
    {
      path: 'parties',
      listsAll: true,
      // Without a party, as for a new contact, both fields start as empty texts.
      start: (party) => ({
        party_name: party ? partyText(party, 'name') : '',
        party_mobile: party ? partyText(party, 'mobile') : '',
      }),
      checks: [missing('party_name', 'Name is required.')],
      // The category is the one that the list asks for in its `params`. The form has no field for
      // a code, so the name serves as one: "Mill" is sent as both `party_name` and `party_code`.
      body: (contact) => ({ ...contact, party_category: 1, party_code: contact.party_name }),
      noun: 'Contact',
    },
    props,
  );
  return (
    <FormSheet {...sheet} title="Contact">
      <FormFields
        fields={[
          { kind: 'text', key: 'party_name', label: 'Name', required: true },
          { kind: 'digits', key: 'party_mobile', label: 'Mobile' },
        ]}
        {...fields}
      />
    </FormSheet>
  );
}

function ContactView({ isOpen, initialData, onEdit, onDelete, onClose }: ListViewProps<Party>) {
  // The title and both buttons need a record, so nothing is drawn until there is one.
  if (!initialData) return null;
  return (
    <FormSheet isOpen={isOpen} title={partyText(initialData, 'name')} onClose={() => onClose?.()}>
      <button type="button" className="nv-button" onClick={() => onEdit?.(initialData)}>
        Edit
      </button>{' '}
      <button type="button" className="nv-button" onClick={() => onDelete?.(initialData)}>
        Delete
      </button>
    </FormSheet>
  );
}

function FirstStep({ isOpen, onClose, list }: ListDialogProps<Party>) {
  return (
    <FormSheet isOpen={isOpen} title="First Step" onClose={onClose}>
      <button
        type="button"
        className="nv-button"
        onClick={() => {
          // The component itself is passed, not an element, so that the list can give it props of
          // its own. This dialog then closes in the same click.
          list.openDialog(SecondStep);
          onClose();
        }}
      >
        Go on
      </button>
    </FormSheet>
  );
}

function SecondStep({ isOpen, onClose }: ListDialogProps<Party>) {
  return (
    <FormSheet isOpen={isOpen} title="Second Step" onClose={onClose}>
      The first one has made room.
    </FormSheet>
  );
}

const contacts: ListDescription<Party> = {
  title: 'Contacts',
  moduleCode: 'specimen-contacts',
  noun: 'contact',
  searchPlaceholder: 'Search name, code or city...',
  texts: {
    none: 'No contacts found',
    add: 'Add Contact',
    edit: 'Edit',
    // Takes the place of the question made from the noun, which would name the contact by number
    // or id. Texts not given here still come from the noun, such as "Failed to delete contact."
    deleteQuestion: (party) => `Delete ${partyText(party, 'name')}?`,
  },
  path: 'parties',
  params: { party_category: 1 },
  search: 'service',
  filters: {
    title: 'Filter Contacts',
    aboveRows: 'registration_type',
    // `aboveRows` names the key of the field defined here, so the two must be changed together.
    // The empty value stands for no restriction.
    sections: () => [
      {
        title: 'Registration',
        fields: [
          {
            kind: 'choice',
            key: 'registration_type',
            label: 'Type',
            options: [
              { value: '', label: 'All Types' },
              { value: '1', label: 'Regular' },
              { value: '4', label: 'Unregistered' },
            ],
          },
        ],
      },
    ],
  },
  // The slots are named for documents: here `amount` carries the code. A missing place becomes a
  // dash, while the table below leaves its cell empty.
  row: (party) => ({
    title: partyText(party, 'name'),
    subtitle: partyText(party, 'place') || '—',
    amount: partyText(party, 'code'),
    phone: partyText(party, 'mobile'),
  }),
  table: {
    id: 'contacts',
    title: 'Contacts',
    columns: [
      { key: 'name', title: 'Name', clickable: true },
      { key: 'code', title: 'Code' },
      { key: 'place', title: 'City / Village' },
      { key: 'mobile', title: 'Mobile' },
    ],
    // The keys must be those of the columns above.
    cells: (party) => ({
      name: partyText(party, 'name'),
      code: partyText(party, 'code'),
      place: partyText(party, 'place'),
      mobile: partyText(party, 'mobile'),
    }),
  },
  // Holds no contact back beforehand; a refusal by the service is told under the title below.
  canDelete: () => true,
  removeRefusal: { refusedTitle: 'Cannot Delete Contact' },
  form: ContactForm,
  view: ContactView,
  viewBeside: false,
  actions: [
    {
      text: 'Flag',
      icon: flagOutline,
      // Offers the action on some rows only: ids 1, 4 and 7 have it, 2 and 3 do not. An id that is
      // no number gives NaN and has none.
      when: ({ id }) => Number(id) % 3 === 1,
      onRow: true,
      run: (party) => notify(`Flagged ${partyText(party, 'name')}`),
    },
    {
      text: 'Rename',
      icon: createOutline,
      question: {
        title: 'Rename Contact',
        message: (party) => `Enter another name for ${partyText(party, 'name')}:`,
        action: 'Rename',
        cancel: 'Back',
        // The field opens with the present name, and what is typed there reaches `request` as its
        // second argument.
        prompt: (party) => ({ value: partyText(party, 'name'), placeholder: 'Name' }),
        request: ({ id }, party_name) =>
          apiClient.put(recordPath('parties', String(id)), { party_name }),
        // `party` is the record as it was before the request, so the message names the contact by
        // its old name.
        done: (_, party) => `${partyText(party, 'name')} has another name.`,
        doneTitle: 'Renamed',
        failed: 'Failed to rename.',
        refusedTitle: 'Cannot Rename Contact',
        log: 'Rename error:',
      },
    },
  ],
  topActions: [
    { text: 'Steps', icon: footstepsOutline, dialog: FirstStep },
    {
      text: 'Count',
      title: 'Count All Contacts',
      icon: calculatorOutline,
      floats: true,
      // `void` drops what `inform` returns, so the action does not wait for the message to be
      // closed.
      run: () => void inform('All of them.'),
    },
  ],
};

/** A list of masters, with all that such a list can say. */
export default function ListSpecimen() {
  // A memory router keeps its location to itself, so the specimen leaves the address bar alone.
  return (
    <MemoryRouter>
      <ListScreen list={contacts} />
    </MemoryRouter>
  );
}
