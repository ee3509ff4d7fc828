/*
 * Draws one firm of the picker as a card with its code, year, GSTIN and address. It holds no
 * state: the picker passes in the year and the opening flag, and the card reports a chosen year or
 * a wish to open through its two callbacks.
 */
import { IonIcon, IonSpinner } from '@ionic/react';
import { businessOutline, chevronForward } from 'ionicons/icons';
import type { FinancialYearEntry, FinancialYearLabel, FirmEntry } from '@/core/session';
import styles from './FirmCard.module.css';
import { YearButton } from './YearButton';

interface FirmCardProps {
  firm: FirmEntry;
  /** Its books are open now. */
  isActive: boolean;
  /**
   * Swaps the arrow for a spinner and marks the card busy; it does not disable the button, so the
   * caller has to ignore further taps.
   */
  isOpening: boolean;
  year: FinancialYearLabel;
  years: readonly FinancialYearEntry[];
  /**
   * Must only note the year; opening happens through onOpen.
   */
  onChooseYear: (year: FinancialYearLabel) => void;
  onOpen: () => void;
}

/** The whole card opens the firm, except for the year, which is only noted until then. */
export function FirmCard(props: FirmCardProps) {
  const { firm, isActive, isOpening, year, years, onChooseYear, onOpen } = props;
  // A false isActive becomes undefined, which leaves the data-active attribute out altogether. The
  // avatar takes at most three characters of the code, so "north" gives "NOR", and a firm without
  // a code gets an icon.
  return (
    <article className={styles.card} data-active={isActive || undefined} aria-busy={isOpening}>
      <span className={styles.avatar} aria-hidden="true">
        {firm.firm_code ? (
          firm.firm_code.slice(0, 3).toUpperCase()
        ) : (
          <IonIcon icon={businessOutline} />
        )}
      </span>
      <div className={styles.about}>
        <h3>
          <button type="button" className={styles.open} onClick={onOpen}>
            {firm.firm_name}
          </button>
          {isActive && <span className={styles.pill}>Active Firm</span>}
        </h3>
        <p className={styles.facts}>
          {firm.firm_code && <span>Code: {firm.firm_code}</span>}
          <YearButton
            className={styles.year}
            firmName={firm.firm_name}
            years={years}
            year={year}
            onChoose={onChooseYear}
          />
          {firm.gstin && <span>GSTIN: {firm.gstin}</span>}
        </p>
        {firm.address && <p className={styles.address}>{firm.address}</p>}
      </div>
      {isOpening ? (
        <IonSpinner name="circular" aria-label="Opening" />
      ) : (
        <IonIcon icon={chevronForward} className={styles.arrow} aria-hidden="true" />
      )}
    </article>
  );
}
