/*
 * Gathers what differs between customers, suppliers, ledgers and other parties into one object
 * each, which the form reads instead of asking for the category. The `kind` function lays the
 * differences over common settings and ties the body to the same defaults that fill the form. From
 * there a kind is looked up by category, and a new party starts as an empty record filled by its
 * kind.
 */
import { firmPlace } from '@/core/firm-place';
import {
  type AccountGroup,
  fallbackDistricts,
  partyGroups,
  supplierFormGroups,
} from '@/core/lookups/catalogues';
import { gstinPattern } from '@/core/lookups/form-values';
import { partyCategory, registrationType } from '@/core/party';
import { type Check, missing } from '@/shared/form/checks';
import {
  fillPartyForm,
  type PartyBody,
  type PartyDefaults,
  type PartyEntries,
  partyBody,
} from './party-entries';

/** What a form for one kind of party says, offers, asks for and sends. */
export interface PartyKind {
  /**
   * Sent as `party_category`, and what partyKindOf looks a kind up by.
   */
  category: number;
  /** In titles, labels and notices. */
  word: string;
  codePrefix: string;
  codeExample: string;
  nameExample: string;
  groups: readonly AccountGroup[];
  /** Offered where the service knows no districts. */
  districts: readonly string[];
  /** An account has a name, a group and a balance, and neither address nor taxes. */
  isAccount?: boolean;
  hasSalesTeam?: boolean;
  hasDeliveryAddresses?: boolean;
  /** Where a new record does not start with the defaults. */
  start?: () => Partial<PartyEntries>;
  /** For whatever a record lacks. */
  defaults: PartyDefaults;
  checks: readonly Check<PartyEntries>[];
  /**
   * Partial, because a kind may leave fields out of what it sends.
   */
  body: (entries: PartyEntries) => Partial<PartyBody>;
  failed: string;
  unread: string;
}

const { registered, composition } = registrationType;

/**
 * The codes become text before the comparison, since the entry is text. Overseas and unregistered
 * parties pass both GSTIN checks, whatever they hold.
 */
const needsGstin = ({ registration_type }: PartyEntries) =>
  [registered, composition].map(String).includes(registration_type);

/** Where the party is, and its registration. */
const addressChecks: readonly Check<PartyEntries>[] = [
  missing('party_address', 'Address is required.'),
  missing('party_pincode', 'Pincode is required.'),
  {
    key: 'tin_no',
    message: 'The GSTIN No. field is required.',
    fails: (entries) => needsGstin(entries) && !entries.tin_no.trim(),
  },
  {
    key: 'tin_no',
    message: 'Invalid GSTIN format. Expected 15 characters (e.g. 24AAACG0123M1Z5).',
    fails: (entries) => needsGstin(entries) && !gstinPattern.test(entries.tin_no.trim()),
  },
];

const nameCheck = missing<PartyEntries>('party_name', 'Party Name is required.');

/**
 * These four have no common setting, so each kind must give them.
 */
type Difference = Pick<PartyKind, 'category' | 'word' | 'codePrefix' | 'defaults'> &
  Partial<PartyKind>;

function kind(difference: Difference): PartyKind {
  const { category, defaults } = difference;
  return {
    codeExample: 'C026',
    nameExample: 'Enter name',
    groups: partyGroups,
    districts: fallbackDistricts,
    hasDeliveryAddresses: true,
    checks: [nameCheck, ...addressChecks],
    // Bound to the category and defaults of this kind. `difference` is spread last, so whatever it
    // names replaces the common setting whole: a list of checks is not added to these but takes
    // their place.
    body: (entries) => partyBody(entries, category, defaults),
    failed: 'Failed to save party. Please check details.',
    unread: 'Failed to fetch party detail:',
    ...difference,
  };
}

const customer = kind({
  category: partyCategory.customer,
  word: 'Customer',
  codePrefix: 'C',
  hasSalesTeam: true,
  // Customers owe the firm, and the firm owes its suppliers.
  start: () => ({ side: 'Dr' }),
  defaults: { registration_type: '4', group_id: 27 },
});

const supplier = kind({
  category: partyCategory.supplier,
  word: 'Supplier',
  codePrefix: 'S',
  defaults: { registration_type: '1', group_id: 19 },
});

/** Suppliers as their list and the purchase documents keep them. */
export const purchaseSupplier: PartyKind = {
  ...supplier,
  codeExample: 'S003',
  nameExample: 'Enter supplier name',
  groups: supplierFormGroups,
  districts: [],
  hasDeliveryAddresses: false,
  // A function, so the firm's place is read when a record is started and not when the module
  // loads.
  start() {
    const { district_name, city } = firmPlace();
    return { district_name, city };
  },
  checks: [missing('party_name', 'Supplier Name is required.'), ...addressChecks],
  body(entries) {
    // For a supplier partyBody gives both fields as null; taking them out means they are not sent
    // at all.
    const { sales_executive: _, sales_zone_id: __, ...body } = supplier.body(entries);
    return body;
  },
  failed: 'Failed to save supplier. Please check details.',
  unread: 'Failed to fetch supplier detail:',
};

/**
 * The form of an account has no address, so the default 'N/A' and '000000' are what goes out for a
 * ledger without one.
 */
const ledger = kind({
  category: partyCategory.ledger,
  word: 'Ledger',
  codePrefix: 'L',
  isAccount: true,
  hasDeliveryAddresses: false,
  // A new ledger starts in group 28, while a stored one without a group is shown in 27.
  start: () => ({ group_id: 28 }),
  defaults: {
    registration_type: '4',
    group_id: 27,
    party_address: 'N/A',
    party_pincode: '000000',
  },
  checks: [nameCheck],
});

const otherParty = (category: number) =>
  kind({
    category,
    word: 'Party',
    codePrefix: 'L',
    defaults: { registration_type: '1', group_id: 27 },
  });

export function partyKindOf(category: number): PartyKind {
  // purchaseSupplier has the category of `supplier` and is not found here; code that wants it must
  // import it directly.
  const known = [customer, supplier, ledger].find((each) => each.category === category);
  return known ?? otherParty(category);
}

/**
 * The order matters: the start values go over the defaults, and the given name over both. A new
 * customer thus begins on the 'Dr' side whatever an empty record would give.
 */
export function newParty(kind: PartyKind, name: string): PartyEntries {
  return {
    ...fillPartyForm({}, kind.defaults),
    ...kind.start?.(),
    party_name: name,
  };
}
