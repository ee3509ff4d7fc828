/*
 * Turns the description of a master into the component of its add and edit form. Each opening
 * mounts a fresh sheet, which merges the master's own settings over common defaults and hands them
 * to useRecordForm. The entered values go on to useOfferedLists, whose offers are used to build
 * the sections that are drawn. If those lists can be read again, a notice with a retry stands
 * above the fields.
 */
import { useMemo } from 'react';
import { FailedRead } from '@/shared/FailedRead';
import { FormFields, FormSection } from '@/shared/form/FormFields';
import { FormSheet } from '@/shared/form/FormSheet';
import type { Field } from '@/shared/form/fields';
import { useOpening } from '@/shared/form/opening';
import { type RecordForm, type RecordFormProps, useRecordForm } from '@/shared/form/record-form';
import styles from './master-form.module.css';
import { type Offer, type OfferedLists, useOfferedLists } from './offered-lists';

/** The form of one master. What is left out is as in all of them. */
export interface MasterForm<Values, R extends object, List extends string = never>
  extends Omit<RecordForm<Values, R>, 'texts' | 'notice' | 'closing'>,
    Partial<Pick<RecordForm<Values, R>, 'notice' | 'closing'>> {
  /** Titles and results are made from it: "Unit". */
  noun: string;
  /** The lists behind its choices, by names of its own. */
  lists?: OfferedLists<Values, List>;
  sections: (lists: Readonly<Record<List, Offer>>) => readonly MasterSection<Values>[];
  texts?: Partial<RecordForm<Values, R>['texts']> & {
    /** In place of "Update Unit". */
    updateTitle?: string;
  };
}

export interface MasterSection<Values> {
  title: string;
  fields: readonly Field<Values>[];
}

/** The component of a master's form, for `formOf`. */
export function masterForm<Values extends object, R extends object, List extends string = never>(
  master: MasterForm<Values, R, List>,
) {
  // Every call makes a new component type, so call it once at module level. Called during a
  // render, it would make React remount the form and lose its state.
  return (props: RecordFormProps<R>) => {
    // The number serves as the key: when it changes, React discards the old sheet with its state.
    // At 0 nothing is mounted.
    const opening = useOpening(props.isOpen, props.initialData);
    return opening > 0 && <MasterSheet key={opening} master={master} {...props} />;
  };
}

interface MasterSheetProps<Values, R extends object, List extends string>
  extends RecordFormProps<R> {
  master: MasterForm<Values, R, List>;
}

function MasterSheet<Values extends object, R extends object, List extends string>({
  master,
  ...props
}: MasterSheetProps<Values, R, List>) {
  const { noun, texts, sections: sectionsOf } = master;
  // Defaults stand before the master's spread so that it can override them. The texts are merged
  // separately, since a master giving only one would otherwise drop the rest.
  const { id, values, sheet, fields } = useRecordForm<Values, R>(
    {
      listsAll: true,
      notice: 1500,
      closing: 500,
      ...master,
      texts: {
        alert: 'Validation',
        created: `${noun} created successfully!`,
        updated: `${noun} updated successfully!`,
        failed: `Failed to save ${noun}. Please try again.`,
        ...texts,
      },
    },
    props,
  );
  const { offers, again } = useOfferedLists(master.lists, values);
  // The sections are rebuilt only when the offers or the function itself change, not at each
  // keystroke.
  const sections = useMemo(() => sectionsOf(offers), [sectionsOf, offers]);
  return (
    <FormSheet {...sheet} title={id ? (texts?.updateTitle ?? `Update ${noun}`) : `Add ${noun}`}>
      {again && (
        <div className={styles.unread}>
          <FailedRead again={again}>Not all choices could be read.</FailedRead>
        </div>
      )}
      {sections.map((section) => (
        <FormSection key={section.title} title={section.title}>
          <FormFields fields={section.fields} {...fields} />
        </FormSection>
      ))}
    </FormSheet>
  );
}
