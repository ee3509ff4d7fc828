import { IonSpinner } from '@ionic/react';
import { useEffect } from 'react';
import { apiErrorText } from '@/core/failure-text';
import { notify } from '@/shared/feedback';
import { useRecord } from '@/shared/reads';
import { useInvalidated } from '@/shared/remembered';
import { type OnFatalError, statusOf } from './closure';
import { MessageLog } from './MessageLog';
import { whatsappLog } from './message-logs';
import styles from './settings.module.css';
import { useMessageLog } from './use-message-log';

export const whatsappPath = 'firm/whatsapp-settings';

export function WhatsAppPanel({ onFatalError }: { onFatalError: OnFatalError }) {
  const isAsking = useWhatsappSettings(onFatalError);
  const log = useMessageLog(whatsappLog, onFatalError);
  if (isAsking) {
    return (
      <div className={styles.loading}>
        <IonSpinner name="circular" aria-label="Loading the WhatsApp settings" />
      </div>
    );
  }
  return <MessageLog log={whatsappLog} state={log} />;
}

/**
 * Asks for the firm's WhatsApp settings, which tells whether it can use WhatsApp now: nothing that
 * they hold is shown. Answers whether the first answer is still to come.
 */
function useWhatsappSettings(onFatalError: OnFatalError): boolean {
  const { isLoading, error, again } = useRecord(whatsappPath, {}, { strict: true });
  useInvalidated(whatsappPath, again);
  useEffect(() => {
    // A firm without WhatsApp has none.
    if (!error || statusOf(error) === 404 || onFatalError(error)) return;
    const message = apiErrorText(error, 'Failed to load WhatsApp settings.');
    notify(message, { tone: 'danger', duration: 2500 });
  }, [error, onFatalError]);
  return isLoading;
}
