/*
 * Describes how a stored customer or supplier is shown, as a stack of cards. One builder makes the
 * description for both kinds from a small set of words, and each card receives the record together
 * with those words where it needs them. Customers get one card more, for their delivery addresses.
 * The cards only arrange things: the figures and facts come from the helpers in party-facts, with
 * the decimals taken from the firm's settings.
 */
import { businessOutline, personOutline } from 'ionicons/icons';
import { textOf } from '@/core/answers';
import { blankIfZero } from '@/core/lookups/form-values';
import { type DeliveryAddress, isDefaultAddress, type Party, partyText } from '@/core/party';
import { useFirmSettings } from '@/core/settings';
import { Badge } from '@/shared/Badge';
import { contactsOf } from '@/shared/record-view/contacts';
import { FactList } from '@/shared/record-view/FactList';
import { HeadCard } from '@/shared/record-view/HeadCard';
import { NameCard } from '@/shared/record-view/NameCard';
import { viewOfRecord } from '@/shared/record-view/RecordView';
import type { RecordCardProps, RecordDescription } from '@/shared/record-view/record-description';
import { SublistCard } from '@/shared/record-view/SublistCard';
import {
  accountFacts,
  balanceText,
  deliveryLine,
  partyAddress,
  partyInitials,
  registrationLabel,
  taxFacts,
  type UsualParty,
} from './party-facts';

/**
 * It extends UsualParty so that the same object can be passed straight on to balanceText and
 * accountFacts.
 */
interface PartyWords extends UsualParty {
  /** In titles. */
  word: string;
  icon: string;
}

/**
 * A customer ordinarily owes the firm, hence the debtors group and the debit side. The supplier
 * below mirrors this with creditors and credit.
 */
const customer: PartyWords = {
  word: 'Customer',
  icon: personOutline,
  group: 'Sundry Debtors',
  side: 'Dr',
};

const supplier: PartyWords = {
  word: 'Supplier',
  icon: businessOutline,
  group: 'Sundry Creditors',
  side: 'Cr',
};

type Card = RecordCardProps<Party>;

/**
 * The arrow functions bind the words to the cards that need them. Taxes uses nothing but the
 * record, so it stands in the list as it is.
 */
const detailsOf = (words: PartyWords): RecordDescription<Party> => ({
  noun: words.word.toLowerCase(),
  path: 'parties',
  member: 'party',
  name: ['party_name', 'name'],
  editLabel: 'Edit',
  body: [
    (card) => <Summary {...card} words={words} />,
    (card) => <Identity {...card} words={words} />,
    (card) => <Account {...card} words={words} />,
    Taxes,
  ],
});

/**
 * Kept in a constant because the customer view both spreads it and extends its body.
 */
const customerDetails = detailsOf(customer);

/**
 * The new body must come after the spread, or the shorter one would replace it and the address
 * card would be lost.
 */
export const CustomerView = viewOfRecord({
  ...customerDetails,
  body: [...customerDetails.body, DeliveryAddresses],
});
export const SupplierView = viewOfRecord(detailsOf(supplier));

function Summary({ record, words }: Card & { words: PartyWords }) {
  const { amount_decimal: places } = useFirmSettings();
  const place = [textOf(record.state_name), partyText(record, 'place')].filter(Boolean);
  // Without state and place the currency stands in their stead, and without that INR. Code "C101"
  // with state "Gujarat" and place "Rajkot" reads "C101 • Gujarat - Rajkot".
  const line = [partyText(record, 'code'), place.join(' - ') || textOf(record.currency) || 'INR'];
  return (
    <HeadCard
      tone="primary"
      icon={words.icon}
      label={`${words.word} • ${registrationLabel(record)}`}
      line={line.filter(Boolean).join(' • ')}
      amount={balanceText(record, words, places)}
      amountLabel="Opening Balance"
    />
  );
}

function Identity({ record, words }: Card & { words: PartyWords }) {
  // The initials are made from this too, so a nameless party still has some.
  const name = partyText(record, 'name') || `${words.word} Details`;
  const gstin = partyText(record, 'gstin');
  const pan = textOf(record.pan_no);
  // When this comes back blank, the tag below is blank as well, instead of a lone "km".
  const distance = blankIfZero(record.distance);
  return (
    <NameCard
      title="Contact & Identity"
      name={name}
      initials={partyInitials(name)}
      tags={[
        partyText(record, 'code'),
        gstin && `GSTIN: ${gstin}`,
        pan && `PAN: ${pan}`,
        textOf(record.state_name),
        distance && `${distance} km`,
      ]}
      contacts={contactsOf(
        {
          contactPerson: textOf(record.contact_person),
          mobile: partyText(record, 'mobile'),
          whatsapp: textOf(record.whatsapp_no),
          email: partyText(record, 'email'),
          website: textOf(record.party_website),
          address: partyAddress(record),
        },
        ['mobile', 'email'],
      )}
    />
  );
}

function Account({ record, words }: Card & { words: PartyWords }) {
  const { amount_decimal: places } = useFirmSettings();
  return <FactList title="Account & Credit Details" facts={accountFacts(record, words, places)} />;
}

function Taxes({ record }: Card) {
  const { amount_decimal: places } = useFirmSettings();
  const facts = taxFacts(record, places);
  // With no facts this yields false, which React draws as nothing, so no empty card with a title
  // appears.
  return facts.length > 0 && <FactList title="TDS & TCS Configuration" facts={facts} />;
}

function DeliveryAddresses(card: Card) {
  return (
    <SublistCard<DeliveryAddress>
      {...card}
      title="Delivery Addresses"
      collection="parties"
      name="addresses"
      action="Delivery Addresses"
      empty="No delivery addresses added."
      row={(address) => {
        // A delivery address carries its GSTIN in tin_no, unlike the party itself.
        const gstin = textOf(address.tin_no);
        return {
          name: textOf(address.ship_to) || 'Shipping Address',
          marks: [isDefaultAddress(address) && <Badge tone="primary">Default</Badge>],
          texts: [
            deliveryLine(address),
            gstin && `GSTIN: ${gstin}`,
            textOf(address.contact_person),
            textOf(address.mobile),
          ],
        };
      }}
    />
  );
}
