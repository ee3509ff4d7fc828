/*
 * Offers a button that sends the products at risk to the service and shows the trend, summary and
 * surge score that come back, as far as they are filled. The items at risk are picked from the
 * current list at the moment of the click. A later change of items leaves the advice on screen as
 * it is.
 */
import { IonIcon, IonSpinner } from '@ionic/react';
import { sparklesOutline } from 'ionicons/icons';
import { useState } from 'react';
import { apiErrorText } from '@/core/failure-text';
import { Badge } from '@/shared/Badge';
import { notify } from '@/shared/feedback';
import styles from './DemandAdvisory.module.css';
import {
  isAtRisk,
  noticeDuration,
  requestStockAdvisory,
  type StockAdvisory,
  type StockForecastItem,
} from './stock-forecast';

/** Corvel's advice on all products at risk. It stays until the next one. */
export function DemandAdvisory({ items }: { items: readonly StockForecastItem[] }) {
  const [advisory, setAdvisory] = useState<StockAdvisory>();
  const [isBusy, setBusy] = useState(false);
  const ask = async () => {
    const atRisk = items.filter(isAtRisk);
    // The button is enabled as soon as there are items, though none of them may be at risk. This
    // answers without a request.
    if (atRisk.length === 0) {
      const text = 'No Critical or Low Stock items for advisory.';
      notify(text, { tone: 'warning', duration: noticeDuration });
      return;
    }
    setBusy(true);
    try {
      setAdvisory(await requestStockAdvisory(atRisk));
    } catch (failure) {
      const text = apiErrorText(failure, 'Failed to generate AI advisory.');
      notify(text, { tone: 'danger', duration: noticeDuration });
    }
    // Reached after success and failure alike, because the catch does not throw again. A failed
    // request leaves the earlier advice in place.
    setBusy(false);
  };
  return (
    <>
      <button
        type="button"
        className={`nv-button ${styles.ask}`}
        disabled={isBusy || items.length === 0}
        onClick={ask}
      >
        {isBusy ? <IonSpinner name="circular" /> : <IonIcon icon={sparklesOutline} />}
        AI Demand Advisory
      </button>
      {advisory && (
        <section className={styles.advisory}>
          <h2>Demand & Procurement Advisory</h2>
          {advisory.demand_trend && <Badge tone="primary">{advisory.demand_trend}</Badge>}
          {advisory.summary && <p>{advisory.summary}</p>}
          {advisory.surge_risk_score && <p>{`Surge Risk Score: ${advisory.surge_risk_score}`}</p>}
        </section>
      )}
    </>
  );
}
