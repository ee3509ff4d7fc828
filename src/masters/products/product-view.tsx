/*
 * Lays out the detail page of a product as a column of cards. `viewOfRecord` takes the list of
 * card components in `body`, and each gets the product through its props. The first three cards
 * derive what they show from the product itself, through the helpers in product-facts. The last
 * two hand `SublistCard` a collection and a name and only say how an entry of that list is shown.
 * Figures are formatted with the decimal places of the firm's settings, which the cards read for
 * themselves.
 */
import { textOf } from '@/core/answers';
import { formatDate } from '@/core/dates';
import { formatQty, sumDecimals } from '@/core/decimal';
import type { Item, OpeningStockEntry, PriceEffect } from '@/core/product';
import { plainInr, plainPrice } from '@/core/rupees';
import { useFirmSettings } from '@/core/settings';
import { Badge } from '@/shared/Badge';
import { FactList } from '@/shared/record-view/FactList';
import { HeadCard } from '@/shared/record-view/HeadCard';
import { viewOfRecord } from '@/shared/record-view/RecordView';
import type { RecordCardProps } from '@/shared/record-view/record-description';
import { SublistCard } from '@/shared/record-view/SublistCard';
import { productFacts, productLine, stockBadge, taxRateFacts } from './product-facts';

type Card = RecordCardProps<Item>;

/** One product with its opening stock and its prices, those to come included. */
export const ProductDetailView = viewOfRecord<Item>({
  noun: 'product',
  path: 'items',
  member: 'item',
  name: ['item_name', 'name'],
  body: [Headline, Details, TaxRates, OpeningStock, PriceEffects],
});

/**
 * The sales price goes first and `price` stands in only when it is null or missing; a sales price
 * of 0 is shown as it is.
 */
function Headline({ record }: Card) {
  const { amount_decimal } = useFirmSettings();
  return (
    <HeadCard
      {...stockBadge(record)}
      line={productLine(record)}
      amount={plainPrice(record.sales_price ?? record.price, amount_decimal)}
    />
  );
}

function Details({ record }: Card) {
  return <FactList title="Product Details" facts={productFacts(record, useFirmSettings())} />;
}

/**
 * Without any tax facts the card is left out, heading included.
 */
function TaxRates({ record }: Card) {
  const facts = taxRateFacts(record);
  // The comparison matters: with the bare length in front of &&, React would print a 0 for an
  // empty list.
  return facts.length > 0 && <FactList title="Tax Rates" facts={facts} />;
}

/**
 * The product is taken out of the props for its unit, and the remaining props go on to
 * `SublistCard`.
 */
function OpeningStock({ record, ...card }: Card) {
  const { amount_decimal, qty_decimal } = useFirmSettings();
  // Puts the unit behind the number, as in "5.00 PCS" with two places; the trim removes the blank
  // that a product without a unit would leave. Used for the total and for the single rows, so both
  // read alike.
  const quantity = (qty: unknown) =>
    `${formatQty(qty, qty_decimal)} ${textOf(record.unit_name)}`.trim();
  // The totals are added with `sumDecimals` from the raw figures and formatted afterwards, so the
  // rounding of single rows does not pile up in them. The expiry badge tests the text of the date,
  // which leaves the badge out when that text is empty.
  return (
    <SublistCard<OpeningStockEntry>
      {...card}
      title="Opening Stock"
      collection="items"
      name="opening-stock"
      action="Opening Stock"
      empty="No opening stock entries found."
      summary={(entries) => (
        <>
          <span>
            Total Qty: <strong>{quantity(sumDecimals(entries.map(({ qty }) => qty)))}</strong>
          </span>
          <span>
            Total Value:{' '}
            <strong>
              {plainInr(sumDecimals(entries.map(({ amount }) => amount)), amount_decimal)}
            </strong>
          </span>
        </>
      )}
      row={({ location_name, amount, qty, ref_date, batch_no, expiry_date }) => ({
        name: textOf(location_name) || 'Default Location',
        amount: plainInr(amount, amount_decimal),
        marks: [
          batch_no && <Badge tone="primary">Batch: {batch_no}</Badge>,
          textOf(expiry_date) && <Badge tone="warning">Exp: {formatDate(expiry_date)}</Badge>,
        ],
        texts: [`Qty: ${quantity(qty)}`, formatDate(ref_date, '')],
      })}
    />
  );
}

/**
 * Needs nothing from the product itself, so all props are passed on. The sales price appears
 * twice, as a badge and in the text beside the purchase price.
 */
function PriceEffects(card: Card) {
  const { amount_decimal } = useFirmSettings();
  return (
    <SublistCard<PriceEffect>
      {...card}
      title="Price Effects"
      collection="items"
      name="price-effects"
      action="Price Effects"
      empty="No price effect history found."
      row={({ effect_date, purchase_price, sales_price }) => ({
        name: `Effective: ${formatDate(effect_date)}`,
        marks: [
          <Badge key="sales" tone="success">
            Sales: {plainPrice(sales_price, amount_decimal)}
          </Badge>,
        ],
        texts: [
          `Purchase Price: ${plainPrice(purchase_price, amount_decimal)}`,
          `Sales Price: ${plainPrice(sales_price, amount_decimal)}`,
        ],
      })}
    />
  );
}
