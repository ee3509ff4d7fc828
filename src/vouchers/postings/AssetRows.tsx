/*
 * Draws the schedule of fixed assets in which the user ticks what to depreciate and edits the rate
 * or the amount of each asset. It holds no state: the assets come from the form's values, and
 * every tick or typed figure goes back through the change callback as a new assets array. The
 * arithmetic between rate and amount is left to changeAsset, and the state of the Select All box
 * comes from depreciationTotals.
 */
import { plainInr } from '@/core/rupees';
import { FormFields, FormSection } from '@/shared/form/FormFields';
import type { Field } from '@/shared/form/fields';
import {
  type AssetRow,
  changeAsset,
  type DepreciationValues,
  depreciationTotals,
} from './depreciation-havala';
import styles from './Havala.module.css';

interface AssetRowsProps {
  assets: readonly AssetRow[];
  places: number;
  /**
   * Takes a function from the form's values to the part of them that changes, so an edit builds on
   * the values it is handed and not on the props of an earlier render.
   */
  change: (by: (values: DepreciationValues) => Partial<DepreciationValues>) => void;
}

/** What each asset is worth, and what it loses. */
export function AssetRows({ assets, places, change }: AssetRowsProps) {
  const { isAll } = depreciationTotals(assets);
  // Replaces the asset at one position and keeps the others as the same objects. The inner assets
  // hides the prop on purpose of scope: the list that is mapped is the one in the form's values.
  const set = (at: number, by: (asset: AssetRow) => AssetRow) =>
    change(({ assets }) => ({
      assets: assets.map((asset, each) => (each === at ? by(asset) : asset)),
    }));
  return (
    <FormSection title={`Fixed Assets Schedule (${assets.length})`}>
      {assets.length === 0 && <p className={styles.none}>No fixed assets found.</p>}
      {assets.length > 0 && (
        <label className={styles.all}>
          <input
            type="checkbox"
            className="nv-tick"
            checked={isAll}
            onChange={() =>
              change(({ assets }) => ({
                assets: assets.map((asset) => ({ ...asset, checked: !isAll })),
              }))
            }
          />
          Select All
        </label>
      )}
      <ul className={styles.rows} aria-label="Fixed Assets">
        {assets.map((asset, at) => (
          <li
            key={asset.acc_id}
            className={styles.row}
            data-tone={asset.checked ? 'primary' : undefined}
          >
            <label className={styles.head}>
              <input
                type="checkbox"
                className="nv-tick"
                checked={asset.checked}
                onChange={({ currentTarget: { checked } }) =>
                  set(at, (asset) => ({ ...asset, checked }))
                }
              />
              <strong>{asset.ledger_name}</strong>
              <span>{`Book: ${plainInr(asset.book_balance, places)}`}</span>
            </label>
            <FormFields
              fields={fields}
              values={asset}
              onChange={(key, value) => {
                // FormFields may report any key of an asset, while changeAsset is called for these
                // two only. The check also narrows the key's type for that call.
                if (key === 'rate' || key === 'depr_amount') {
                  set(at, (asset) => changeAsset(asset, key, String(value)));
                }
              }}
            />
          </li>
        ))}
      </ul>
    </FormSection>
  );
}

// What is typed below zero is not posted, and not turned around.
const figure = { kind: 'number', signed: true, width: 'half' } as const;

/**
 * Built once for the module, so every row and every render shares the same array. The component
 * reads it only when it renders, by which time the module has finished loading.
 */
const fields: readonly Field<AssetRow>[] = [
  { ...figure, key: 'rate', label: 'Rate (%)' },
  { ...figure, key: 'depr_amount', label: 'Depreciation Amt' },
];
