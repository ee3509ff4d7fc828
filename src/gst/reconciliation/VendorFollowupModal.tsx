/*
 * Prepares a WhatsApp message to the supplier of one line and lets the user edit it before it is
 * sent. The sheet takes the line id as its question, and the assistant's answer passes through
 * vendorFollowupOf before Message shows it. Sending builds a link from the edited text and opens
 * it outside the app, so the message itself leaves from WhatsApp and not from here.
 */
import { useState } from 'react';
import { aiService } from '@/assistant/ai-service';
import { CorvelResult, ResultCard } from '@/assistant/CorvelResult';
import { CorvelSheet } from '@/assistant/CorvelSheet';
import { formatDate } from '@/core/dates';
import { openExternalUrl } from '@/core/links';
import type { RecordId } from '@/core/record-id';
import { notify } from '@/shared/feedback';
import { formatInr } from '@/shared/report/formats';
import { vendorFollowupOf } from './answers';
import styles from './corvel-sheets.module.css';
import { followupLink } from './followup-link';
import type { VendorFollowup } from './records';

interface VendorFollowupModalProps {
  isOpen: boolean;
  onClose: () => void;
  lineId: RecordId | undefined;
}

/** A message to the supplier of a line: written by Corvel, looked through here, sent by WhatsApp. */
export function VendorFollowupModal({ isOpen, onClose, lineId }: VendorFollowupModalProps) {
  return (
    <CorvelSheet
      isOpen={isOpen}
      onClose={onClose}
      title="WhatsApp Vendor Follow-up"
      question={lineId}
      ask={async (id) => vendorFollowupOf(await aiService.vendorFollowupGstr2b(id))}
      failed="Failed to prepare vendor follow-up."
    >
      {(followup) => <Message followup={followup} onClose={onClose} />}
    </CorvelSheet>
  );
}

function Message({ followup, onClose }: { followup: VendorFollowup; onClose: () => void }) {
  // The prepared text is just the starting value, so edits survive later renders. Another followup
  // shows its own text only when Message is mounted anew.
  const [message, setMessage] = useState(followup.message_text);
  // For display alone: an empty supplier_mobile gives way to clean_phone, and then to "N/A". The
  // link is made from the followup itself, so "N/A" never ends up in it.
  const phone = followup.supplier_mobile || followup.clean_phone || 'N/A';

  const send = () => {
    // Takes the message as edited, not the text that was first prepared.
    const link = followupLink(followup, message);
    if (link) {
      openExternalUrl(link);
      onClose();
    } else {
      // Without a link the sheet stays open, so the edited text is not lost and can still be
      // copied.
      notify('No WhatsApp URL or phone number available.', { duration: 2500 });
    }
  };
  return (
    <CorvelResult>
      <ResultCard heading={followup.supplier_name}>
        <p>{`GSTIN: ${followup.supplier_gstin} · Phone: ${phone}`}</p>
        <p>
          Invoice: <b>{followup.invoice_no}</b>
          {` (${formatDate(followup.invoice_date)}) · Tax: ${formatInr(followup.tax_amount)}`}
        </p>
      </ResultCard>
      <ResultCard heading="Editable Follow-up Message">
        <textarea
          className="nv-input"
          aria-label="Follow-up message"
          rows={8}
          value={message}
          onChange={({ currentTarget }) => setMessage(currentTarget.value)}
        />
      </ResultCard>
      <button type="button" className={`nv-button nv-primary ${styles.send}`} onClick={send}>
        Send via WhatsApp
      </button>
    </CorvelResult>
  );
}
