import { useMemo } from 'react';
import { confirm, notify } from '../feedback';
import { FormFields, FormSection } from '../form/FormFields';
import type { CustomFieldProps } from '../form/fields';
import { MoreFields } from '../form/MoreFields';
import { changeHeader, isTooEarly } from './changes';
import styles from './document-form.module.css';
import type { DocumentValues } from './document-values';
import { type DocumentWork, noticeDuration } from './use-document';
import { changeDocument, type DocumentChange } from './variants';

export interface ShowMore {
  /** Stays as the user left it, whatever document is opened next. */
  showsMore: boolean;
  onShowMore: (shows: boolean) => void;
}

interface HeaderSectionProps extends ShowMore {
  document: DocumentWork;
  values: DocumentValues;
  title?: string;
}

/** The fields of the header, the rarer ones behind "Show More". */
export function HeaderSection(props: HeaderSectionProps) {
  const { document, values, showsMore, onShowMore } = props;
  const { change } = document;
  const { form, lookups } = document.context;
  const { title = form.texts.sections.header } = props;
  const fields = useMemo(() => form.header.fields(lookups, form), [form, lookups]);
  const more = useMemo(() => form.header.more(lookups, form), [form, lookups]);

  const onChange: CustomFieldProps<DocumentValues>['change'] = (key, value) => {
    const by: DocumentChange = (current, context) => changeHeader(current, key, value, context);
    const entered = values.lines.length;
    // Another kind of document may begin without lines.
    const dropsLines =
      entered > 0 && changeDocument(values, by, document.context).lines.length === 0;
    if (dropsLines) void canDrop(entered).then((isMeant) => isMeant && change(by));
    else change(by);
  };

  /** Save refuses such a date itself; going on to other fields, the user is told at once. */
  const dropEarlyDate = (field: Element | null, next: EventTarget | null) => {
    const staysInField = next instanceof Node && field?.contains(next);
    if (staysInField || isInToolbar(next)) return;
    const key = field?.getAttribute('data-field') ?? '';
    let isDropped = false;
    change((current, context) => {
      isDropped = isTooEarly(current, key, context);
      return isDropped ? { ...current, [key]: '' } : current;
    });
    if (isDropped)
      notify('Please select valid Date.', { tone: 'danger', duration: noticeDuration });
  };

  return (
    <FormSection title={title}>
      <fieldset
        className={styles.header}
        onBlur={({ target, relatedTarget }) =>
          dropEarlyDate(target.closest('[data-field]'), relatedTarget)
        }
      >
        <FormFields fields={fields} values={values} onChange={onChange} />
        {more.length > 0 && (
          <MoreFields
            isShown={showsMore}
            onShow={onShowMore}
            fields={more}
            values={values}
            onChange={onChange}
          />
        )}
      </fieldset>
    </FormSection>
  );
}

function canDrop(entered: number): Promise<boolean> {
  const lines = entered === 1 ? 'The line' : `The ${entered} lines`;
  return confirm({
    title: 'Remove Lines',
    message: `${lines} entered here will be removed with this change.`,
    action: 'Remove Lines',
    danger: true,
  });
}

/** Where Save stands. */
function isInToolbar(target: EventTarget | null): boolean {
  return target instanceof Element && target.closest('header') !== null;
}
