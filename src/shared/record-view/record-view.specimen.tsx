/*
 * Sets up a list of contacts whose rows open a record view built from four cards. The list
 * description ties the parts together: `viewOfRecord` makes the view, and the list's form and
 * dialog are small sheets that show just the party's name. The head, identity and account cards
 * draw on the record they are given, while the address card reads a list of its own below the same
 * path.
 */
import { locationOutline } from 'ionicons/icons';
import { MemoryRouter } from 'react-router';
import { type DeliveryAddress, isDefaultAddress, type Party, partyText } from '@/core/party';
import { Badge } from '../Badge';
import { FormSheet } from '../form/FormSheet';
import { ListScreen } from '../list/ListScreen';
import type { ListDescription, ListDialogProps, ListFormProps } from '../list/list-description';
import { contactsOf } from './contacts';
import { FactList } from './FactList';
import { HeadCard } from './HeadCard';
import { NameCard } from './NameCard';
import { viewOfRecord } from './RecordView';
import type { RecordCardProps, RecordDescription } from './record-description';
import { SublistCard } from './SublistCard';

/**
 * The cards are function declarations further down, which are hoisted, so they can be named here
 * already. `party_name` heads the view, and `name` only where that is not filled.
 */
const contact: RecordDescription<Party> = {
  noun: 'contact',
  path: 'parties',
  name: ['party_name', 'name'],
  editLabel: 'Edit',
  body: [Head, Identity, Account, Addresses],
};

function Head({ record }: RecordCardProps<Party>) {
  // Empty parts are dropped before joining, so a party with a code but no place shows the code
  // alone, without a dangling bullet.
  const line = [partyText(record, 'code'), partyText(record, 'place')].filter(Boolean);
  return <HeadCard tone="primary" label="Contact" line={line.join(' • ')} amount="₹0.00 DR" />;
}

function Identity({ record }: RecordCardProps<Party>) {
  // One number serves two entries. WhatsApp is not among the linked ways, so it shows the number
  // as plain text beside the mobile entry that can be called. Without a number both entries are
  // left out.
  const mobile = partyText(record, 'mobile');
  const email = partyText(record, 'email');
  return (
    <NameCard
      title="Contact & Identity"
      name={partyText(record, 'name')}
      tags={[partyText(record, 'code'), partyText(record, 'gstin')]}
      contacts={contactsOf({ mobile, whatsapp: mobile, email }, ['mobile', 'email'])}
    />
  );
}

/**
 * An empty currency falls back to INR. Credit days use `??`, so null or undefined gives "0 Days"
 * and a real 0 is kept.
 */
function Account({ record }: RecordCardProps<Party>) {
  return (
    <FactList
      title="Account & Credit Details"
      facts={[
        { label: 'Currency', value: record.currency || 'INR' },
        { label: 'Credit Days', value: `${record.credit_days ?? 0} Days` },
        { label: 'Address', value: record.party_address || '-', isLong: true },
      ]}
    />
  );
}

/**
 * The `action` text must equal the `text` of an action in `contacts`, because `actionOf` compares
 * them exactly. If they differ, the "Manage" button does not appear. An address that is not the
 * default yields `false` as its mark, which the row leaves out.
 */
function Addresses(card: RecordCardProps<Party>) {
  return (
    <SublistCard<DeliveryAddress>
      {...card}
      title="Delivery Addresses"
      collection="parties"
      name="addresses"
      action="Delivery Addresses"
      empty="No delivery addresses added."
      row={(address) => ({
        name: address.ship_to || 'Shipping Address',
        marks: [isDefaultAddress(address) && <Badge tone="success">Default</Badge>],
        texts: [address.village_name],
      })}
    />
  );
}

function ContactForm({ isOpen, onClose, onSaved, initialData }: ListFormProps<Party>) {
  return (
    <FormSheet
      isOpen={isOpen}
      title="Edit Contact"
      onClose={onClose}
      onSave={() => () => {
        // Hands back the row it was given, unchanged; the form itself writes nothing.
        onSaved(initialData);
        onClose();
      }}
    >
      {initialData?.party_name}
    </FormSheet>
  );
}

function AddressSheet({ isOpen, onClose, record }: ListDialogProps<Party>) {
  return (
    <FormSheet isOpen={isOpen} title="Delivery Addresses" onClose={onClose}>
      {record?.party_name}
    </FormSheet>
  );
}

const contacts: ListDescription<Party> = {
  title: 'Contacts',
  moduleCode: 'specimen-record-view',
  noun: 'contact',
  path: 'parties',
  params: { party_category: 1 },
  row: (party) => ({ title: partyText(party, 'name'), subtitle: partyText(party, 'place') }),
  canDelete: () => true,
  form: ContactForm,
  view: viewOfRecord(contact),
  viewBeside: false,
  actions: [{ text: 'Delivery Addresses', icon: locationOutline, dialog: AddressSheet }],
};

/** A master record over its list, with what is read beside it. */
export default function RecordViewSpecimen() {
  // The router keeps its location in memory, so moving about in here leaves the browser's address
  // alone.
  return (
    <MemoryRouter>
      <ListScreen list={contacts} />
    </MemoryRouter>
  );
}
