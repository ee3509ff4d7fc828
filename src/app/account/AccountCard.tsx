import { IonIcon, IonSpinner } from '@ionic/react';
import {
  alertCircleOutline,
  arrowBack,
  arrowForward,
  checkmarkCircleOutline,
  shieldCheckmarkOutline,
} from 'ionicons/icons';
import type { PropsWithChildren, ReactNode } from 'react';
import { FormFields } from '@/shared/form/FormFields';
import type { Field, FieldErrors } from '@/shared/form/fields';
import { IconButton } from '@/shared/IconButton';
import { useScreenName } from '@/shared/page-header/ScreenName';
import styles from './AccountCard.module.css';
import type { AccountRequest } from './account-request';

interface AccountCardProps {
  /** Stands under the logo; without it the card goes without the logo too. */
  tagline?: string;
  /** Stands above the heading in place of the logo. */
  badge?: string;
  heading?: string;
  subtitle?: string;
  back?: { label: string; go: () => void };
  request: AccountRequest;
  /** The last line. */
  note?: string;
}

/** The one card of every screen about signing in: logo, heading, what went wrong or well, a form. */
export function AccountCard(props: PropsWithChildren<AccountCardProps>) {
  const { tagline, badge, heading, subtitle, back, request, children } = props;
  const { note = 'Secure • Billing • Stock • GST' } = props;
  useScreenName(heading ?? '');
  return (
    <main className={styles.page}>
      <div className={styles.card}>
        {tagline && (
          <header className={styles.brand}>
            <img src="/logo-dark.svg" alt="Norvane" />
            <p>{tagline}</p>
          </header>
        )}
        {badge && <IonIcon className={styles.badge} icon={badge} aria-hidden="true" />}
        {heading && (
          <div className={styles.heading}>
            {back && (
              <IconButton
                icon={arrowBack}
                label={back.label}
                disabled={request.busy}
                onClick={back.go}
              />
            )}
            <div>
              <h1>{heading}</h1>
              {subtitle && <p>{subtitle}</p>}
            </div>
          </div>
        )}
        {request.error && (
          <p
            key={request.error}
            ref={bringIntoSight}
            className={`${styles.banner} ${styles.error}`}
            role="alert"
          >
            <IonIcon icon={alertCircleOutline} aria-hidden="true" />
            {request.error}
          </p>
        )}
        {request.success && (
          <p className={`${styles.banner} ${styles.success}`} role="status">
            <IonIcon icon={checkmarkCircleOutline} aria-hidden="true" />
            {request.success}
          </p>
        )}
        {children}
        <footer className={styles.footer}>
          <IonIcon icon={shieldCheckmarkOutline} aria-hidden="true" />
          {note}
        </footer>
      </div>
    </main>
  );
}

/** A long form is submitted from its end, where the banner would go unseen. */
function bringIntoSight(banner: HTMLElement | null) {
  banner?.scrollIntoView({ block: 'nearest' });
}

interface AccountFormProps<Values> {
  /** Drawn one below the other. */
  fields: readonly Field<Values>[];
  values: Values;
  onChange: <Key extends keyof Values & string>(key: Key, value: Values[Key]) => void;
  errors?: FieldErrors<Values>;
  busy: boolean;
  /** "none" where codes and addresses are typed: a phone would begin them with a capital. */
  autoCapitalize?: 'none';
  submitText: string;
  onSubmit: () => void;
  /** Between the fields and the submit button. */
  children?: ReactNode;
}

/** Labelled fields and one submit button; Enter in a field submits too. */
export function AccountForm<Values extends object>(props: AccountFormProps<Values>) {
  const { fields, values, onChange, errors, busy, autoCapitalize, submitText, onSubmit, children } =
    props;
  return (
    <form
      className={styles.form}
      noValidate
      autoCapitalize={autoCapitalize}
      onSubmit={(event) => {
        event.preventDefault();
        if (!busy) onSubmit();
      }}
    >
      <FormFields fields={fields} values={values} onChange={onChange} errors={errors} />
      {children}
      <button
        type="submit"
        className={`nv-button nv-primary ${styles.submit}`}
        disabled={busy}
        aria-busy={busy}
      >
        {busy ? (
          <IonSpinner name="circular" aria-label="Please wait" />
        ) : (
          <>
            {submitText}
            <IonIcon icon={arrowForward} aria-hidden="true" />
          </>
        )}
      </button>
    </form>
  );
}

/** A quiet way to somewhere else, after an optional question. */
export function AccountLink(
  props: PropsWithChildren<{ question?: string; disabled?: boolean; onClick: () => void }>,
) {
  const { question, disabled, onClick, children } = props;
  return (
    <p className={styles.link}>
      {question && <span>{question}</span>}
      <button type="button" className="nv-link" disabled={disabled} onClick={onClick}>
        {children}
      </button>
    </p>
  );
}
