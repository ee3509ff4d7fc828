/*
 * Keeps the preferred supplier of one product: the parent sets item to open the sheet, and
 * Assignment holds the choice in its own state while the sheet is up. Saving sends the product's
 * id and the chosen party id to the service. After that onAssigned hands the parent the new
 * supplier, so that it can bring its own list up to date, and onClose lets it clear item.
 */
import { useMemo, useState } from 'react';
import { textOf } from '@/core/answers';
import { notify } from '@/shared/feedback';
import { FormFields, FormSection } from '@/shared/form/FormFields';
import { FormSheet } from '@/shared/form/FormSheet';
import { tellFailedSave } from '@/shared/form/failed-save';
import { useOpening } from '@/shared/form/opening';
import { SaveButton } from '@/shared/form/SaveButton';
import { useSaveGuard } from '@/shared/form/save-guard';
import { selectedOption } from '@/shared/picker/options';
import { pickerField } from '@/shared/picker/picker-field';
import styles from './forecast-forms.module.css';
import { assignStockSupplier, noticeDuration, type StockForecastItem } from './stock-forecast';
import { supplierOptions, useSuppliers } from './suppliers';

type Supplier = Pick<StockForecastItem, 'preferredPartyId' | 'preferredPartyName'>;

interface AssignSupplierFormProps {
  /** Open while there is one. */
  item: StockForecastItem | undefined;
  onClose: () => void;
  onAssigned: (item: StockForecastItem, supplier: Supplier) => void;
}

/** Names the party from which a product is usually ordered. */
export function AssignSupplierForm(props: AssignSupplierFormProps) {
  const isOpen = props.item !== undefined;
  // The number serves as the key below, so a new one mounts Assignment afresh and its two states
  // start from the new product.
  const opening = useOpening(isOpen, props.item?.itemId);
  return opening > 0 && <Assignment key={opening} {...props} isOpen={isOpen} />;
}

interface Choice {
  party_id: string;
}

function Assignment({
  isOpen,
  item,
  onClose,
  onAssigned,
}: AssignSupplierFormProps & { isOpen: boolean }) {
  // Stays while the sheet closes.
  const [product] = useState(item);
  // The present supplier is chosen from the start, so saving unchanged sends the same id again.
  const [values, setValues] = useState<Choice>({ party_id: textOf(product?.preferredPartyId) });
  const suppliers = useSuppliers();
  const fields = useMemo(
    () => [
      pickerField<Choice>({
        key: 'party_id',
        label: 'Preferred Supplier',
        all: 'Select Supplier',
        options: supplierOptions(suppliers),
        // Gives the picker a name for the present supplier even while the list of suppliers does
        // not contain it.
        chosenName: () => product?.preferredPartyName ?? '',
        width: 'full',
      }),
    ],
    [suppliers, product],
  );
  const guard = useSaveGuard(isOpen, {
    onFailure: (failure) =>
      tellFailedSave(failure, {
        fallback: 'Failed to assign supplier.',
        title: 'Assign Supplier',
        refusal: 'notice',
        notice: noticeDuration,
      }),
  });

  const save = async () => {
    const { party_id } = values;
    if (!product || !party_id) {
      notify('Please select a supplier.', { tone: 'danger', duration: noticeDuration });
      return undefined;
    }
    // A rejection leaves save here, before the function below exists, so the parent is not told of
    // a supplier that was not stored.
    await assignStockSupplier(product.itemId, party_id);
    return () => {
      // Suppliers may lack the chosen id, as when the present supplier was kept but is not listed.
      // The name that the product already carries then stays.
      const supplier = selectedOption(suppliers, party_id);
      onAssigned(product, {
        preferredPartyId: party_id,
        preferredPartyName: supplier?.label ?? product.preferredPartyName,
      });
      onClose();
      notify('Preferred supplier assigned.', { tone: 'success', duration: noticeDuration });
    };
  };

  return (
    <FormSheet isOpen={isOpen} onClose={onClose} title="Assign Supplier" guard={guard}>
      <FormSection title={product?.itemName ?? ''}>
        <FormFields
          fields={fields}
          values={values}
          onChange={(_, party_id) => setValues({ party_id })}
        />
        <div className={styles.save}>
          <SaveButton onSave={save} busyText="Saving...">
            Save Supplier
          </SaveButton>
        </div>
      </FormSection>
    </FormSheet>
  );
}
