import { useMemo } from 'react';
import { UnreadChoices } from '../UnreadChoices';
import { FormFields, FormSection } from './FormFields';
import { FormSheet } from './FormSheet';
import type { Field } from './fields';
import { type Offer, type OfferedLists, useOfferedLists } from './offered-lists';
import { afresh } from './opening';
import { type RecordForm, type RecordFormProps, useRecordForm } from './record-form';

/** A form that is described as a whole: fields in sections, and lists of the service behind its choices. */
export interface MasterForm<Values, R extends object, List extends string = never>
  extends RecordForm<Values, R> {
  /** Its titles are made from it, too. */
  noun: string;
  /** The lists behind its choices, by names of its own. */
  lists?: OfferedLists<Values, List>;
  /** `id` is empty for a new record. */
  sections: (lists: Readonly<Record<List, Offer>>, id: string) => readonly MasterSection<Values>[];
  texts?: RecordForm<Values, R>['texts'] & {
    /** In place of "Update Unit". */
    updateTitle?: string;
  };
}

export interface MasterSection<Values> {
  title: string;
  fields: readonly Field<Values>[];
}

/** The component of a master's form. */
export function masterForm<
  Values extends object,
  R extends { id?: unknown },
  List extends string = never,
>(master: MasterForm<Values, R, List>) {
  return afresh(
    (props: RecordFormProps<R>) => <MasterSheet master={master} {...props} />,
    ({ initialData }) => initialData?.id,
  );
}

interface MasterSheetProps<Values, R extends object, List extends string>
  extends RecordFormProps<R> {
  master: MasterForm<Values, R, List>;
}

function MasterSheet<Values extends object, R extends object, List extends string>({
  master,
  ...props
}: MasterSheetProps<Values, R, List>) {
  const { noun, texts, lists, sections: sectionsOf } = master;
  const form = useRecordForm<Values, R>(
    { listsAll: true, keepsOthersChanges: true, ...master },
    props,
  );
  const { offers, read } = useOfferedLists(lists, form.values);
  const sections = useMemo(() => sectionsOf(offers, form.id), [sectionsOf, offers, form.id]);
  const title = form.id ? (texts?.updateTitle ?? `Update ${noun}`) : `Add ${noun}`;
  return (
    <FormSheet {...form.sheet} title={title}>
      <UnreadChoices read={read} />
      {sections.map((section) => (
        <FormSection key={section.title} title={section.title}>
          <FormFields fields={section.fields} {...form.fields} />
        </FormSection>
      ))}
    </FormSheet>
  );
}
