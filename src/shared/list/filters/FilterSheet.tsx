/*
 * Shows the sections of a list's filters as a form in a sheet. Each change goes to the parent at
 * once through `change`, so the sheet holds no draft of its own. Saving closes it and loads with
 * the values kept there, while clearing loads with none.
 */
import type { ChoicesRead } from '../../choice-lists';
import { FormFields, FormSection } from '../../form/FormFields';
import { FormSheet } from '../../form/FormSheet';
import { dropSecondPress } from '../../keys/second-press';
import { UnreadChoices } from '../../UnreadChoices';
import type { FilterProps } from './FilterBar';
import { countSet, type FilterSection } from './list-filters';

interface FilterSheetProps extends FilterProps {
  sections: readonly FilterSection[];
  read: ChoicesRead;
  isOpen: boolean;
  onClose: () => void;
}

/** What is typed here stays when the sheet is left, but loads nothing until it is applied. */
export function FilterSheet({
  filters: { title, texts },
  sections,
  read,
  values,
  change,
  apply,
  isOpen,
  onClose,
}: FilterSheetProps) {
  // The empty set is handed over explicitly, because `apply` without values would load with those
  // still kept. The button for this shows only while at least one value is set.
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
      savesOnEnter="texts"
      losesNothing
      onSave={() => () => {
        // No values are passed: every edit has already gone through `change`, so the kept ones are
        // complete.
        onClose();
        apply();
      }}
      footer={
        countSet(values) > 0 && (
          <button type="button" className="nv-button" onClick={clear}>
            {texts?.clear ?? 'Clear All Filters'}
          </button>
        )
      }
    >
      <UnreadChoices read={read} />
      {sections.map((section) => (
        <FormSection key={section.title} title={section.title}>
          <FormFields
            fields={section.fields}
            values={values}
            read={read}
            onChange={(key, value) => change({ ...values, [key]: String(value) })}
          />
        </FormSection>
      ))}
    </FormSheet>
  );
}
