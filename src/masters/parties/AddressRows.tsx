/*
 * Draws a party's saved delivery addresses, with buttons to edit or delete all but the default
 * one. The rows hold no state: the ids of the edited and the deleted address come in as props, and
 * a click hands the whole address back to the parent.
 */
import { textOf } from '@/core/answers';
import { toNumber } from '@/core/decimal';
import { type DeliveryAddress, isDefaultAddress } from '@/core/party';
import { Badge } from '@/shared/Badge';
import styles from './AddressRows.module.css';
import { formatDeliveryAddress } from './delivery-address';

interface AddressRowsProps {
  addresses: readonly DeliveryAddress[];
  /** The id of the one in the form. */
  editedId: string;
  deletingId: string;
  onEdit: (address: DeliveryAddress) => void;
  onDelete: (address: DeliveryAddress) => void;
}

/** The saved addresses. The default one is shown, and changed with its party. */
export function AddressRows(props: AddressRowsProps) {
  return (
    <ul className={styles.rows}>
      {props.addresses.map((address) => (
        <AddressRow key={address.id} {...props} address={address} />
      ))}
    </ul>
  );
}

function AddressRow({
  address,
  editedId,
  deletingId,
  onEdit,
  onDelete,
}: AddressRowsProps & { address: DeliveryAddress }) {
  // A numeric id such as 7 becomes the text '7', because the comparisons with `editedId` and
  // `deletingId` are strict. The `|| undefined` below leaves `aria-current` off the other rows
  // altogether.
  const id = textOf(address.id);
  const gstin = textOf(address.tin_no);
  // A blank distance counts as 0, and the line is drawn only above 0, so nobody reads "0 Km" for a
  // distance that was not entered.
  const distance = toNumber(address.distance);
  const isDefault = isDefaultAddress(address);
  return (
    <li className={styles.row} aria-current={id === editedId || undefined}>
      <div className={styles.text}>
        <strong>{textOf(address.ship_to) || 'Delivery Address'}</strong>{' '}
        {isDefault && <Badge tone="primary">Default</Badge>}
        {gstin && <div>GSTIN: {gstin}</div>}
        <div className={styles.address}>{formatDeliveryAddress(address)}</div>
        {distance > 0 && <div>Distance: {distance} Km</div>}
      </div>
      {!isDefault && (
        <div className={styles.actions}>
          <button type="button" className="nv-button" onClick={() => onEdit(address)}>
            Edit
          </button>
          <button type="button" className="nv-button nv-danger" onClick={() => onDelete(address)}>
            {id === deletingId ? 'Deleting...' : 'Delete'}
          </button>
        </div>
      )}
    </li>
  );
}
