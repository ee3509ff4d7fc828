import { IonSpinner } from '@ionic/react';
import { useEffect, useEffectEvent, useState } from 'react';
import { apiClient } from '@/core/api-client';
import { apiErrorText } from '@/core/failure-text';
import { notify } from '@/shared/feedback';
import { useInvalidated } from '@/shared/reads';
import { statusOf, type TakeFailure } from './closure';
import { MessageLog } from './MessageLog';
import { whatsappLog } from './message-logs';
import styles from './settings.module.css';
import { useMessageLog } from './use-message-log';

export const whatsappPath = 'firm/whatsapp-settings';

export function WhatsappTab({ takeFailure }: { takeFailure: TakeFailure }) {
  const isAsking = useWhatsappSettings(takeFailure);
  const log = useMessageLog(whatsappLog, takeFailure);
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
 * Asks for the firm's WhatsApp settings, which say whether it may use WhatsApp now. What they hold is
 * shown nowhere, and not kept. Answers whether the first answer is still to come.
 */
function useWhatsappSettings(takeFailure: TakeFailure): boolean {
  const [isAsking, setAsking] = useState(true);
  const ask = async () => {
    try {
      await apiClient.get(whatsappPath, {}, { strict: true });
    } catch (failure) {
      // A firm without WhatsApp has none.
      if (statusOf(failure) !== 404 && !takeFailure(failure)) {
        const message = apiErrorText(failure, 'Failed to load WhatsApp settings.');
        notify(message, { tone: 'danger', duration: 2500 });
      }
    }
    setAsking(false);
  };
  const start = useEffectEvent(ask);
  useEffect(() => void start(), []);
  useInvalidated(whatsappPath, () => void ask());
  return isAsking;
}
