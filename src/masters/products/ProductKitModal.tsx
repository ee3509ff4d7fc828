/*
 * Shows and saves the make-up of a kit: its stock mode, pricing mode, price and components, and in
 * stock mode '2' the assembling of it too. The stored kit is read first and becomes the form's
 * entries, which the configuration fields and the component lines then change. Saving checks the
 * entries and compares the stored kit with the one they were made on before the body goes out.
 * Once a build is posted, the kit and the list behind the dialog are both read again.
 */
import { useCallback, useMemo, useRef, useState } from 'react';
import { textOf, unwrapData } from '@/core/answers';
import { formatAmount, formatQty } from '@/core/decimal';
import { isRecord } from '@/core/json';
import { type Item, itemName, type ProductKit } from '@/core/product';
import { recordPath } from '@/core/record-id';
import { useFirmSettings } from '@/core/settings';
import { Badge } from '@/shared/Badge';
import { kitPriceTypes, kitStockModes } from '@/shared/code-tables/kits';
import { inform } from '@/shared/feedback';
import { changedMeanwhile, mayBeSaved } from '@/shared/form/before-save';
import { FormFields, FormSection } from '@/shared/form/FormFields';
import { FormSheet } from '@/shared/form/FormSheet';
import type { CustomFieldProps, Field } from '@/shared/form/fields';
import { afresh } from '@/shared/form/opening';
import { useRecordForm } from '@/shared/form/record-form';
import { SaveButton } from '@/shared/form/SaveButton';
import type { ListDialogProps } from '@/shared/list/list-description';
import { useRecord } from '@/shared/reads';
import { KitAssembly } from './KitAssembly';
import { KitComponents } from './KitComponents';
import styles from './ProductKitModal.module.css';
import {
  componentsTotal,
  hasSerials,
  type KitEntries,
  kitBody,
  kitEntries,
  kitPrice,
  refusedKit,
  refusedStockMode,
} from './product-kit';

/** Says what a kit is made of, what it costs and where its stock is. */
export const ProductKitModal = afresh(KitSheet, (props) => props.record?.id);

const title = 'Product Kit';

function KitSheet({ isOpen, onClose, record, list }: ListDialogProps<Item>) {
  const settings = useFirmSettings();
  const kitItemId = textOf(record?.id);
  const path = `${recordPath('items', kitItemId)}/kit`;
  const { kit, buildable, ...read } = useStoredKit(path);
  // Changes along with the kit, so each newly read kit brings a new starting point. Without a kit
  // the entries are made from an empty one, while `read` tells the form that the reading is
  // unfinished or has failed.
  const start = useCallback(() => kitEntries(kit ?? {}, settings), [kit, settings]);
  /** What the entries were made on: the kit is read again whenever some have been built. */
  const opened = useRef(kit);
  // A kit does not tell when it was saved.
  const contentOf = (stored: ProductKit) =>
    JSON.stringify(kitBody(kitEntries(stored, settings), settings));
  const form = useRecordForm<KitEntries, object>(
    {
      path,
      reads: [read],
      start,
      // A switch of the pricing mode puts the present total of the components into the sales
      // price, formatted as text. With components that total 150, the price field starts from 150
      // in the new mode. A change of another field leaves the stored entry alone.
      follow: ({ components }, changed) =>
        changed === 'kit_price_type'
          ? { sales_price: formatAmount(componentsTotal(components), settings.amount_decimal) }
          : {},
      checks: [
        {
          // The test and its message ask the same function, so the reason shown belongs to the
          // entries that failed.
          fails: (entries) => refusedKit(entries, kitItemId) !== undefined,
          message: (entries) => refusedKit(entries, kitItemId) ?? '',
        },
      ],
      // `opened.current` is read at the moment of saving, not when the form was drawn. `contentOf`
      // reduces a kit to the body that saving it would send, so a difference that never reaches
      // that body does not count as a change.
      confirm: () => mayBeSaved([changedMeanwhile(path, opened.current, kitIn, contentOf)]),
      body: (entries) => kitBody(entries, settings),
      texts: {
        alert: title,
        created: 'Product Kit saved successfully!',
        failed: 'Failed to save Product Kit.',
        unread: 'Failed to load kit configuration:',
      },
      refusal: 'notice',
      notice: 2400,
      closing: 350,
    },
    { isOpen, onClose, onSaved: list.reload },
  );
  const { values, change } = form;
  // While nothing has been entered, a kit that is read again becomes the one to compare with. Once
  // there are entries, the ref stays at the kit they were made on. If it moved on, as after a
  // build has the kit read again, somebody else's change in the new reading would pass for known
  // and be overwritten on saving.
  if (!form.sheet.guard?.hasEntries()) opened.current = kit;
  const [isAssembling, setAssembling] = useState(false);

  // Stock mode '1' is turned down as long as `hasSerials` holds for the components. The message is
  // shown and the value is not passed on, so the field keeps its former mode.
  const onChange: CustomFieldProps<KitEntries>['change'] = (key, value) => {
    const isRefused = key === 'kit_stock_mode' && value === '1' && hasSerials(values.components);
    if (isRefused) void inform(refusedStockMode, { title });
    else form.fields.onChange(key, value);
  };
  const name = itemName(kit?.item) || itemName(record) || title;
  return (
    <FormSheet
      {...form.sheet}
      title={name}
      actions={
        buildable && (
          <Badge tone="primary">Buildable: {formatQty(buildable, settings.qty_decimal)}</Badge>
        )
      }
    >
      <div className={styles.columns}>
        <div>
          <FormSection title="Kit Configuration">
            <FormFields
              fields={kitFields}
              values={{ ...values, sales_price: kitPrice(values, settings) }}
              onChange={onChange}
              errors={form.fields.errors}
            />
          </FormSection>
          {values.kit_stock_mode === '2' && (
            <KitAssembly
              kitItemId={kitItemId}
              name={name}
              hasSerials={hasSerials([...values.components, { stock_eff: kit?.item?.stock_eff }])}
              hasComponents={values.components.length > 0}
              isPosting={isAssembling}
              onPosting={setAssembling}
              onPosted={() => {
                // The buildable quantity comes with the kit, so it is out of date after a build
                // until the kit is read again.
                read.again();
                list.reload();
              }}
            />
          )}
        </div>
        <div>
          <KitComponents kitItemId={kitItemId} values={values} change={change} />
          <SaveButton busyText={isAssembling ? undefined : 'Saving Kit...'}>
            Save Product Kit
          </SaveButton>
        </div>
      </div>
    </FormSheet>
  );
}

/** Saved back without what is stored, the kit would lose its components. */
function useStoredKit(path: string) {
  const { data, isLoading, error, again } = useRecord(path, {}, { strict: true });
  const kit = useMemo(() => kitIn(data), [data]);
  // A finished reading without a usable kit counts as failed, even if the request itself gave no
  // error. If a kit from before is still there when a repeated reading fails, `error` stays null
  // and the form can go on; just the buildable quantity goes blank, which hides its badge.
  const isMissing = !isLoading && !kit;
  return {
    kit,
    // After a reading that has failed, nobody knows.
    buildable: error ? '' : textOf(kit?.availability?.available_qty),
    isLoading,
    error: isMissing ? (error ?? new Error(`No kit at ${path}`)) : null,
    failure: 'The kit could not be read, so it cannot be changed now.',
    again,
  };
}

/**
 * An answer counts as a kit only if it holds `item` or `kit_items`. Anything else gives undefined,
 * so an odd answer is treated as a failed reading and not as a kit without components. The
 * comparison before saving uses the same test.
 */
function kitIn(answer: unknown): ProductKit | undefined {
  const kit = unwrapData(answer);
  return isRecord(kit) && ('item' in kit || 'kit_items' in kit) ? kit : undefined;
}

const kitFields: readonly Field<KitEntries>[] = [
  {
    kind: 'choice',
    key: 'kit_stock_mode',
    label: 'Kit Stock Mode',
    options: kitStockModes,
    width: 'full',
  },
  {
    kind: 'choice',
    key: 'kit_price_type',
    label: 'Pricing Mode',
    options: kitPriceTypes,
    width: 'half',
  },
  {
    kind: 'number',
    key: 'sales_price',
    label: 'Kit Sales Price',
    // In pricing mode '2' the price cannot be typed; the sheet shows the value that `kitPrice`
    // works out from the entries.
    disabledWhen: ({ kit_price_type }) => kit_price_type === '2',
    width: 'half',
  },
];
