import { useMemo } from 'react';
import { useChoiceLists } from '../../choice-lists';
import { FormFields, FormSection } from '../../form/FormFields';
import { FormSheet } from '../../form/FormSheet';
import { dropSecondPress } from '../../second-press';
import type { FilterProps } from './FilterBar';
import { countSet } from './list-filters';

interface FilterSheetProps extends FilterProps {
  isOpen: boolean;
  onClose: () => void;
}

/** What is typed here stays when the sheet is left, but loads nothing until it is applied. */
export function FilterSheet({ isOpen, onClose, apply, ...rest }: FilterSheetProps) {
  const { title, texts } = rest.filters;
  const clear = () => {
    dropSecondPress();
    onClose();
    apply({});
  };
  return (
    <FormSheet
      isOpen={isOpen}
      title={title}
      onClose={onClose}
      saveLabel={texts?.apply ?? 'Apply'}
      onSave={() => () => {
        onClose();
        apply();
      }}
      footer={
        countSet(rest.values) > 0 && (
          <button type="button" className="nv-button" onClick={clear}>
            {texts?.clear ?? 'Clear All Filters'}
          </button>
        )
      }
    >
      <FilterFields {...rest} />
    </FormSheet>
  );
}

function FilterFields({ filters, values, change }: Omit<FilterProps, 'apply'>) {
  const lists = useChoiceLists(filters.title, filters.lists);
  const sections = useMemo(() => filters.sections(lists), [filters, lists]);
  return sections.map(({ title, fields }) => (
    <FormSection key={title} title={title}>
      <FormFields
        fields={fields}
        values={values}
        onChange={(key, value) => change({ ...values, [key]: String(value) })}
      />
    </FormSection>
  ));
}
