import { textOf } from '@/core/answers';
import { partyLabel } from '@/core/party';
import type { CustomField, TextField } from '@/shared/form/fields';
import type { NewestWork } from '@/shared/newest-work';
import type { SearchableSelectOption } from '@/shared/picker/options';
import { LedgerSelect } from '../LedgerSelect';

/** Of a form whose accounts the service has proposed. */
export interface AccountCreation<Values> {
  late: NewestWork;
  /** Offers an account that was created here with the others of its field. */
  offer: (key: keyof Values & string, account: SearchableSelectOption) => void;
}

export interface AccountFieldWords<Values>
  extends Omit<CustomField<Values>, 'kind' | 'key' | 'render'> {
  key: TextField<Values>['key'];
  placeholder: string;
  options: (values: Values) => readonly SearchableSelectOption[];
  /** Of an account that is created here. */
  groupId: number;
}

/** One of the accounts that the service offers for a posting, or a new one. */
export function accountField<Values extends object>(
  { key, placeholder, options, groupId, ...field }: AccountFieldWords<Values>,
  { late, offer }: AccountCreation<Values>,
): CustomField<Values> {
  return {
    ...field,
    kind: 'custom',
    key,
    render: ({ id, values, disabled, change }) => {
      const choose = (id: string) => change(key, id as Values[typeof key]);
      return (
        <LedgerSelect
          id={id}
          disabled={disabled}
          headerTitle={field.label}
          placeholder={placeholder}
          options={options(values)}
          value={String(values[key] ?? '')}
          onSelect={choose}
          groupId={groupId}
          creation={{
            late,
            take(ledger) {
              const value = textOf(ledger.id);
              offer(key, { value, label: partyLabel(ledger, 'Account') });
              choose(value);
            },
          }}
        />
      );
    },
  };
}
