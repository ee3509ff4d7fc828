/*
 * A successful copy stores its time, and an effect on that time puts the label back later; a
 * failed one leaves the label alone and raises a notice.
 */
import { IonIcon } from '@ionic/react';
import { checkmark } from 'ionicons/icons';
import { useEffect, useState } from 'react';
import { copyToClipboard } from '@/core/clipboard';
import { notify } from '@/shared/feedback';

/** Copies what Corvel has written. For a moment the button says that it did. */
export function CopyButton({ text, label = 'Copy' }: { text: string; label?: string }) {
  // A time and not a flag: copying again within the 1800 ms gives a new value, so the old timer is
  // dropped and the wait starts over.
  const [copiedAt, setCopiedAt] = useState(0);
  useEffect(() => {
    if (!copiedAt) return;
    const timer = setTimeout(() => setCopiedAt(0), 1800);
    return () => clearTimeout(timer);
  }, [copiedAt]);

  const copy = async () => {
    if (await copyToClipboard(text)) setCopiedAt(Date.now());
    else notify('Failed to copy to clipboard', { tone: 'danger', duration: 2500 });
  };
  return (
    <button type="button" className="nv-link" disabled={!text} onClick={copy}>
      {copiedAt > 0 && <IonIcon icon={checkmark} aria-hidden="true" />}
      {copiedAt ? 'Copied' : label}
    </button>
  );
}
