/*
 * Draws the header fields of a document and turns entries into changes of it. An entry becomes a
 * function from the current values to the next, which is first tried on the values drawn to see
 * whether it would empty the lines, and is applied at once or after a question. Leaving a field
 * takes a second path, which blanks a date that is too early. The fields themselves come from the
 * form's description.
 */
import { useMemo } from 'react';
import { notify } from '../feedback';
import { FormFields, FormSection } from '../form/FormFields';
import type { CustomFieldProps } from '../form/fields';
import { MoreFields } from '../form/MoreFields';
import { changeHeader, isTooEarly } from './changes';
import styles from './document-form.module.css';
import type { DocumentLine, DocumentValues } from './document-values';
import { mayLoseLines } from './lines/lost-lines';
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
  const { change, number } = document;
  const { form, lookups } = document.context;
  const { title = form.texts.sections.header } = props;
  const fields = useMemo(() => form.header.fields(lookups, number), [form, lookups, number]);
  const more = useMemo(() => form.header.more(lookups), [form, lookups]);

  const onChange: CustomFieldProps<DocumentValues>['change'] = (key, value) => {
    const by: DocumentChange = (current, context) => changeHeader(current, key, value, context);
    const { lines } = values;
    // Another kind of document may begin without lines.
    const dropsLines =
      lines.length > 0 && changeDocument(values, by, document.context).lines.length === 0;
    // The trial's result is thrown away: after a yes, the change is worked out again from the
    // values current by then. After a no it never runs, and the header keeps its old value.
    if (dropsLines) void canDrop(lines).then((isMeant) => isMeant && change(by));
    else change(by);
  };

  /** Save refuses such a date itself; going on to other fields, the user is told at once. */
  const dropEarlyDate = (field: Element | null, next: EventTarget | null) => {
    // Focus may move between parts of one field without leaving it. Where focus goes nowhere, next
    // is null and the date is checked.
    const staysInField = next instanceof Node && field?.contains(next);
    if (staysInField || isInToolbar(next)) return;
    const key = field?.getAttribute('data-field') ?? '';
    let isDropped = false;
    // Testing inside the change sees the current values, not those last drawn. The notice below
    // relies on this function having run by the time change returns.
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

function canDrop(lines: readonly DocumentLine[]): Promise<boolean> {
  const question = { title: 'Remove Lines', action: 'Remove Lines', danger: true };
  return mayLoseLines(lines, 'be removed with this change.', question);
}

/** Where Save stands. */
function isInToolbar(target: EventTarget | null): boolean {
  // Any enclosing header element counts, so fields placed inside one would no longer have their
  // early dates blanked.
  return target instanceof Element && target.closest('header') !== null;
}
