/*
 * Describes the transport master, with a form for the name, the registration id and the address of
 * a carrier, and a list that shows them. `start` turns a record into the text of the form and
 * `body` turns it back, and masterForm and listScreen build the components from the two
 * descriptions. The finished form is handed to the list, so it is built before it.
 */
import { textOf } from '@/core/answers';
import { formatDate } from '@/core/dates';
import type { RecordId } from '@/core/record-id';
import { missing } from '@/shared/form/checks';
import { type MasterForm, masterForm } from '@/shared/form/master-form';
import { listScreen } from '@/shared/list/ListScreen';
import type { ListDescription } from '@/shared/list/list-description';

/** A firm that carries goods. */
interface Transport {
  id: RecordId;
  transport_name?: string | null;
  /** Under which it is registered for e-way bills. */
  transport_id?: string | null;
  address?: string | null;
  created_at?: string | null;
}

/**
 * All plain text, the address included; it becomes null only on its way out, in `body`.
 */
interface TransportEntries {
  transport_name: string;
  transport_id: string;
  address: string;
}

export const transportForm: MasterForm<TransportEntries, Transport> = {
  noun: 'Transport',
  path: 'transports',
  name: 'transport_name',
  // Without a record the optional chaining passes undefined on for each entry, so no separate
  // start for a new transport is needed.
  start: (transport) => ({
    transport_name: textOf(transport?.transport_name),
    transport_id: textOf(transport?.transport_id),
    address: textOf(transport?.address),
  }),
  sections: () => [
    {
      title: 'Transport Details',
      fields: [
        {
          kind: 'text',
          key: 'transport_name',
          label: 'Transport Name',
          required: true,
          placeholder: 'Tap to Enter',
          width: 'half',
        },
        {
          kind: 'text',
          key: 'transport_id',
          label: 'Transport Id',
          required: true,
          placeholder: 'Tap to Enter',
          width: 'half',
        },
        {
          kind: 'long-text',
          key: 'address',
          label: 'Address',
          placeholder: 'Tap to Enter',
          rows: 3,
          keepsSize: true,
          width: 'full',
        },
      ],
    },
  ],
  checks: [
    missing('transport_name', 'Transport Name is required.'),
    missing('transport_id', 'Transport Id is required.'),
  ],
  // `id` is the key of the record and is sent as a number, if there is one. `transport_id` is the
  // registration and stays text, so letters and leading zeros survive: ' 07AB ' goes out as
  // '07AB'. An address of blanks only goes out as null.
  body: ({ transport_name, transport_id, address }, id) => ({
    ...(id && { id: Number(id) }),
    transport_name: transport_name.trim(),
    transport_id: transport_id.trim(),
    address: address.trim() || null,
  }),
};

const TransportMasterForm = masterForm(transportForm);

export const transportList: ListDescription<Transport> = {
  title: 'Transport Master',
  moduleCode: 'transport_master',
  noun: 'transport',
  searchPlaceholder: 'Search transport name, ID or address...',
  noticeDuration: 1800,
  texts: {
    deleteQuestion: ({ transport_name, transport_id }) =>
      `Are you sure you want to delete transport "${textOf(transport_name)}" (${textOf(transport_id)})?`,
  },
  path: 'transports',
  row(transport) {
    const name = textOf(transport.transport_name);
    // The registration id, not the `id` of the record.
    const id = textOf(transport.transport_id);
    // When empty, the `&&` in the subtitle yields '' and the dot is left out with it: 'ID: 07AB'
    // instead of 'ID: 07AB • '.
    const address = textOf(transport.address);
    return {
      title: name,
      subtitle: `ID: ${id}${address && ` • ${address}`}`,
      date: formatDate(transport.created_at, ''),
      badge: 'Transport',
      badgeColor: 'secondary',
      details: [
        { label: 'Transport Name', value: name },
        { label: 'Transport ID', value: id },
        { label: 'Address', value: address || '-' },
      ],
    };
  },
  // No transport is held back from deletion, whatever its record says.
  canDelete: () => true,
  form: TransportMasterForm,
};

const TransportMasterList = listScreen(transportList);
export default TransportMasterList;
