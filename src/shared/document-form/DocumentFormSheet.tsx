import { useMemo, useState } from 'react';
import { textOf } from '@/core/answers';
import { notify } from '../feedback';
import { FormFields, FormSection } from '../form/FormFields';
import { FormSheet } from '../form/FormSheet';
import type { CustomFieldProps } from '../form/fields';
import { useOpening } from '../form/opening';
import { TermsPicker } from '../terms/TermsPicker';
import { changeHeader, isTooEarly } from './changes';
import styles from './DocumentFormSheet.module.css';
import type { DocumentForm } from './document-form';
import type { DocumentValues } from './document-values';
import { LineSection } from './LineSection';
import { PartyField } from './PartyField';
import { ShipToField } from './ShipToField';
import { SummaryCard } from './SummaryCard';
import { type DocumentFormProps, type DocumentWork, noticeTime, useDocument } from './use-document';

interface SheetProps extends DocumentFormProps {
  form: DocumentForm;
}

export interface DocumentFormSheetProps<R extends object> extends DocumentFormProps<R> {
  form: DocumentForm;
}

/** The form of a document with lines, drawn from its description. */
export function DocumentFormSheet<R extends object>(given: DocumentFormSheetProps<R>) {
  // The form reads and answers records field by field; only the opener knows their type.
  const props = given as unknown as SheetProps;
  const opening = useOpening(props.isOpen, textOf(props.id ?? props.initialData?.id));
  const [showsMore, setShowsMore] = useState(false);
  if (opening === 0) return null;
  return <Sheet key={opening} {...props} showsMore={showsMore} onShowMore={setShowsMore} />;
}

interface HeaderProps {
  /** Stays as the user left it, whatever document is opened next. */
  showsMore: boolean;
  onShowMore: (shows: boolean) => void;
}

function Sheet({ form, showsMore, onShowMore, ...props }: SheetProps & HeaderProps) {
  const document = useDocument(form, props);
  const { values, change } = document;
  return (
    <FormSheet {...document.sheet} title={titleOf(form, values, props)}>
      {values && (
        <div className={styles.columns}>
          <div>
            <FormSection title={form.texts.sections.party}>
              <PartyField document={document} values={values} />
              {form.shipTo && values.party_id && (
                <ShipToField document={document} values={values} rule={form.shipTo} />
              )}
            </FormSection>
            <FormSection title={form.texts.sections.lines}>
              <LineSection
                context={document.context}
                lines={values.lines}
                header={values}
                products={document.lists.items}
                change={change}
              />
            </FormSection>
          </div>
          <div>
            <FormSection title={form.texts.sections.header}>
              <Header
                document={document}
                values={values}
                showsMore={showsMore}
                onShowMore={onShowMore}
              />
            </FormSection>
            {form.totals.rows && (
              <FormSection title={form.texts.sections.totals}>
                <SummaryCard
                  rows={form.totals.rows(values.totals)}
                  places={document.context.settings.amount_decimal}
                  isCalculating={document.isCalculating}
                />
              </FormSection>
            )}
            {form.terms && <Terms document={document} values={values} />}
          </div>
        </div>
      )}
    </FormSheet>
  );
}

function titleOf(
  { texts, number }: DocumentForm,
  values: DocumentValues | undefined,
  { id, initialData, isRevision }: DocumentFormProps,
): string {
  const given = initialData ?? undefined;
  const shownId = values ? values.id : textOf(id ?? given?.id);
  if (!shownId) return texts.titles.new;
  const { edit, revise = edit } = texts.titles;
  const field = number.field ?? 'trans_number';
  return (isRevision ? revise : edit)(textOf(values ? values[field] : given?.[field]), shownId);
}

interface PartProps {
  document: DocumentWork;
  values: DocumentValues;
}

function Header({ document, values, showsMore, onShowMore }: PartProps & HeaderProps) {
  const { change } = document;
  const { form, lookups } = document.context;
  const fields = useMemo(() => form.header.fields(lookups, form), [form, lookups]);
  const more = useMemo(() => form.header.more(lookups, form), [form, lookups]);

  const onChange: CustomFieldProps<DocumentValues>['change'] = (key, value) =>
    change((current, context) => changeHeader(current, key, value, context));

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
    if (isDropped) notify('Please select valid Date.', { tone: 'danger', duration: noticeTime });
  };

  return (
    <fieldset
      className={styles.header}
      onBlur={({ target, relatedTarget }) =>
        dropEarlyDate(target.closest('[data-field]'), relatedTarget)
      }
    >
      <FormFields fields={fields} values={values} onChange={onChange} />
      {more.length > 0 && (
        <button
          type="button"
          className={`nv-link ${styles.more}`}
          aria-expanded={showsMore}
          onClick={() => onShowMore(!showsMore)}
        >
          {showsMore ? 'Show Less' : 'Show More'}
        </button>
      )}
      {showsMore && <FormFields fields={more} values={values} onChange={onChange} />}
    </fieldset>
  );
}

/** Where Save stands. */
function isInToolbar(target: EventTarget | null): boolean {
  return target instanceof Element && target.closest('header') !== null;
}

function Terms({ document, values }: PartProps) {
  const [isOpen, setOpen] = useState(false);
  const selected = values.terms.filter((term) => term.selected).length;
  return (
    <>
      <button type="button" className={`nv-button ${styles.terms}`} onClick={() => setOpen(true)}>
        Terms & Conditions ({selected} selected)
      </button>
      <TermsPicker
        isOpen={isOpen}
        onClose={() => setOpen(false)}
        selectedTerms={values.terms}
        onChangeTerms={(terms) => document.change((current) => ({ ...current, terms }))}
        defaultTermType={document.context.form.terms?.side}
      />
    </>
  );
}
