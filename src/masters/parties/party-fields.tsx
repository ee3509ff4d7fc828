/*
 * Describes the party form as data: titled sections of fields, each bound by its key to one of the
 * entries. The kind of party decides which sections appear and how they are worded, the service's
 * lists supply part of the choices, and the stored record supplies names for chosen ids that a
 * list lacks. Options are mostly functions of the current entries, so the choices are worked out
 * again from what is chosen at that time. Fields that do not depend on kind, lists or record are
 * constants shared by the forms.
 */
import { firstFilled, textOf } from '@/core/answers';
import type { JsonRecord } from '@/core/json';
import { currencyOptions, type TdsClass } from '@/core/lookups/catalogues';
import { countryOptions } from '@/core/lookups/countries';
import { stateOptions } from '@/core/lookups/states';
import type { Party } from '@/core/party';
import { executiveOption } from '@/shared/executives';
import type { Field, Option } from '@/shared/form/fields';
import { withChosen } from '@/shared/form/options';
import { PlaceInput } from './PlaceInput';
import { isUnregistered, type PartyEntries } from './party-entries';
import type { PartyKind } from './party-kinds';
import { tcsFields, tdsFields } from './tax-settings';

/** The lists of the service behind the choices. */
export interface PartyLists {
  /**
   * Offered as sales executives, and like the zones used only for a kind with a sales team.
   */
  users: readonly JsonRecord[];
  zones: readonly JsonRecord[];
  /**
   * Accounts and classes to choose from in the TDS fields; a kind that is an account uses neither.
   */
  tdsAccounts: readonly Party[];
  tdsClasses: readonly TdsClass[];
}

export interface PartySection {
  title: string;
  fields: readonly Field<PartyEntries>[];
}

/** The whole form; `stored` names what the record holds and the lists may not. */
export function partySections(
  kind: PartyKind,
  lists: PartyLists,
  stored: Party | undefined,
  isNew: boolean,
): readonly PartySection[] {
  const basics = { title: 'Basic Information', fields: basicFields(kind, stored, isNew) };
  const balance = { title: 'Opening Balance', fields: balanceFields };
  // An account has no fields for tax, address or credit, so partyBody works with what
  // fillPartyForm put in those entries and with the defaults of the kind.
  if (kind.isAccount) return [basics, balance];
  return [
    basics,
    { title: 'Tax & Registration', fields: registrationFields },
    { title: 'Address', fields: addressFields(kind, stored) },
    { title: 'Credit & Terms', fields: kind.hasSalesTeam ? salesFields(lists) : creditFields },
    {
      title: 'TDS / TCS',
      fields: [...tdsFields(lists.tdsAccounts, lists.tdsClasses, 'Select Class'), ...tcsFields],
    },
    balance,
  ];
}

/**
 * A state named Gujarat with code '24' reads 'Gujarat (24)', while the value chosen stays its id.
 */
const withCode = ({ id, name, code }: { id: number; name: string; code: string }): Option => ({
  value: id,
  label: `${name} (${code})`,
});

function basicFields(
  kind: PartyKind,
  stored: Party | undefined,
  isNew: boolean,
): readonly Field<PartyEntries>[] {
  const groups = kind.groups.map(withCode);
  // Left out for an account, which shows just code, name and group.
  const contact: Field<PartyEntries>[] = [
    { kind: 'text', key: 'contact_person', label: 'Contact Person', placeholder: 'Person name' },
    { kind: 'tel', key: 'party_mobile', label: 'Contact No.', placeholder: 'Phone number' },
    { kind: 'tel', key: 'whatsapp_no', label: 'WhatsApp', placeholder: 'WhatsApp number' },
    { kind: 'email', key: 'party_email', label: 'Email', placeholder: 'name@example.com' },
    { kind: 'url', key: 'party_website', label: 'Website', placeholder: 'www.example.com' },
  ];
  // The code is required but cannot be typed while the party is new, so its value has to be put
  // into the entries by other means.
  return [
    {
      kind: 'text',
      key: 'party_code',
      label: 'Party Code',
      required: true,
      placeholder: `e.g. ${kind.codeExample}`,
      readOnly: isNew,
    },
    {
      kind: 'text',
      key: 'party_name',
      label: `${kind.word} Name`,
      required: true,
      placeholder: kind.nameExample,
    },
    {
      kind: 'choice',
      key: 'group_id',
      label: 'Group',
      required: true,
      placeholder: 'Select Group',
      // A group the record holds may not be among those of this kind; the stored name gives it a
      // label then.
      options: ({ group_id }) => withChosen(groups, group_id, textOf(stored?.group_name)),
    },
    ...(kind.isAccount ? [] : contact),
  ];
}

/**
 * The GSTIN and its date are disabled for an unregistered party, the same two that
 * followPartyChange empties on that choice. The option values are text because the entry is text
 * and is compared as such.
 */
const registrationFields: readonly Field<PartyEntries>[] = [
  {
    kind: 'choice',
    key: 'registration_type',
    label: 'Reg. Type',
    placeholder: 'Select Type',
    options: [
      { value: '1', label: '1 - Registered' },
      { value: '2', label: '2 - Composition' },
      { value: '3', label: '3 - Overseas' },
      { value: '4', label: '4 - Un-Registered' },
    ],
  },
  { kind: 'date', key: 'tin_reg_date', label: 'GST Reg. Date', disabledWhen: isUnregistered },
  {
    kind: 'text',
    key: 'tin_no',
    label: 'GSTIN',
    placeholder: '24AAACG0123M1Z5',
    capitals: true,
    disabledWhen: isUnregistered,
  },
  { kind: 'text', key: 'pan_no', label: 'PAN', placeholder: 'AAACG0123M', capitals: true },
  {
    kind: 'choice',
    key: 'currency',
    label: 'Currency',
    placeholder: 'Select Currency',
    // `currencies` is declared further down. That works because this function runs when the form
    // asks for options, after the module has loaded; a plain list here would fail on loading.
    options: ({ currency }) => withChosen(currencies, currency),
  },
];

const currencies = currencyOptions.map(({ code, label }) => ({ value: code, label }));
const countries = countryOptions.map(({ id, name }) => ({ value: id, label: name }));
const states = stateOptions.map(withCode);

function addressFields(kind: PartyKind, stored: Party | undefined): readonly Field<PartyEntries>[] {
  return [
    {
      kind: 'choice',
      key: 'country_id',
      label: 'Country',
      required: true,
      placeholder: 'Select Country',
      options: ({ country_id }) => withChosen(countries, country_id, textOf(stored?.country_name)),
    },
    {
      kind: 'choice',
      key: 'state_id',
      label: 'State',
      required: true,
      placeholder: 'Select State',
      options: ({ state_id }) => withChosen(states, state_id, textOf(stored?.state_name)),
    },
    {
      kind: 'custom',
      key: 'district_name',
      label: 'District / City',
      // The state comes from the current entries, so the input gets the new one as soon as it
      // changes. The fallback is the kind's own list of districts, which may be empty.
      render: ({ id, values, change, disabled }) => (
        <PlaceInput
          id={id}
          kind="district"
          stateId={values.state_id}
          fallback={kind.districts}
          placeholder="Search or enter district"
          value={values.district_name}
          change={(name) => change('district_name', name)}
          disabled={disabled}
        />
      ),
    },
    {
      kind: 'custom',
      key: 'village_name',
      label: 'Village / Area',
      // Tied to the state like the district, but without a fallback list.
      render: ({ id, values, change, disabled }) => (
        <PlaceInput
          id={id}
          kind="village"
          stateId={values.state_id}
          placeholder="Search or enter village / area"
          value={values.village_name}
          change={(name) => change('village_name', name)}
          disabled={disabled}
        />
      ),
    },
    {
      kind: 'text',
      key: 'party_address',
      label: 'Address',
      required: true,
      placeholder: 'Street address',
      width: 'two-thirds',
    },
    {
      kind: 'digits',
      key: 'party_pincode',
      label: 'Pincode',
      required: true,
      placeholder: '380001',
    },
    { kind: 'number', key: 'distance', label: 'Distance (Km)', placeholder: '0' },
  ];
}

/**
 * Days are whole here through `places: 0`, and partyBody cuts a fraction off as well.
 */
const creditFields: readonly Field<PartyEntries>[] = [
  { kind: 'number', key: 'credit_days', label: 'Credit Days', placeholder: '30', places: 0 },
  { kind: 'number', key: 'credit_limit', label: 'Cr. Limit (₹)', placeholder: '0.00' },
];

/**
 * The empty value is a real choice: it lets a zone or an executive be taken away again, and
 * partyBody turns it into null.
 */
const none: Option = { value: '', label: 'None' };

/**
 * Adds to the credit fields rather than replacing them, so a kind without a sales team sees the
 * same first two fields.
 */
function salesFields({ users, zones }: PartyLists): readonly Field<PartyEntries>[] {
  const zoneOptions = [none, ...zones.map(zoneOption)];
  const userOptions = [none, ...users.map(executiveOption)];
  return [
    ...creditFields,
    {
      kind: 'choice',
      key: 'sales_zone_id',
      label: 'Sales Zone',
      placeholder: 'Select Zone',
      // The entry holds just the id, so a chosen zone that the list lacks is labelled by number:
      // id 7 reads 'Zone #7'.
      options: ({ sales_zone_id }) =>
        withChosen(zoneOptions, sales_zone_id, `Zone #${sales_zone_id}`),
    },
    {
      kind: 'choice',
      key: 'sales_executive',
      label: 'Sales Executive',
      placeholder: 'Select Executive',
      // Unlike the zone, no label is passed for an executive the list lacks.
      options: ({ sales_executive }) => withChosen(userOptions, sales_executive),
    },
  ];
}

/**
 * The label is `zone_name`, then `name`, then the number, so a zone without either name can still
 * be told apart.
 */
function zoneOption(zone: JsonRecord): Option {
  const id = textOf(zone.id);
  return { value: id, label: firstFilled(zone, ['zone_name', 'name']) || `Zone #${id}` };
}

/**
 * The values must stay exactly 'Cr' and 'Dr': partyBody compares with 'Dr' and sends anything else
 * as credit. The capitals are for the label alone.
 */
const balanceFields: readonly Field<PartyEntries>[] = [
  {
    kind: 'segment',
    key: 'side',
    label: 'Side',
    options: [
      { value: 'Cr', label: 'CR' },
      { value: 'Dr', label: 'DR' },
    ],
  },
  { kind: 'number', key: 'op_balance', label: 'Balance', placeholder: '0.00' },
];
