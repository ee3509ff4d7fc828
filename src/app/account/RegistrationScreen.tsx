/*
 * Holds everything both registration steps share: the request with its messages, the details typed
 * and the countdown. Sending the code starts the countdown and swaps the registration form for the
 * verification form; going back swaps them again. Because the state sits above both forms, the
 * details are still filled in after going back.
 */
import { logoWhatsapp, rocketOutline } from 'ionicons/icons';
import { useState } from 'react';
import { AccountCard } from './AccountCard';
import { useAccountRequest } from './account-request';
import { useCountdown } from './countdown';
import { productSite } from './product-site';
import { RegistrationForm } from './RegistrationForm';
import { emptyRegistration } from './registration';
import { VerificationForm } from './VerificationForm';

/** Opens an account in two steps: who it is for, and the code that proves their number. */
export default function RegistrationScreen() {
  const request = useAccountRequest();
  const [isCodeSent, setCodeSent] = useState(false);
  const [registration, setRegistration] = useState(emptyRegistration);
  // Kept here rather than in the verification form, so going back to the details does not reset
  // the wait.
  const [wait, startWait] = useCountdown();

  // Serves both the card's back button and the wish to change the number; the registration itself
  // is left untouched.
  const goBack = () => {
    request.clearMessages();
    setCodeSent(false);
  };

  if (isCodeSent) {
    return (
      <AccountCard
        badge={logoWhatsapp}
        heading="WhatsApp Verification"
        subtitle="Confirm your WhatsApp number to finish creating your account"
        back={{ label: 'Back to registration', go: goBack }}
        request={request}
        note={`Check your WhatsApp messages from ${productSite}`}
      >
        <VerificationForm
          request={request}
          registration={registration}
          wait={wait}
          onCodeSentAgain={() => startWait(120)}
          onChangeNumber={goBack}
        />
      </AccountCard>
    );
  }
  return (
    <AccountCard
      badge={rocketOutline}
      heading="Create your account"
      subtitle="Start your free demo of Norvane in a minute"
      request={request}
      note="Your details are safe with us - we never share them"
    >
      <RegistrationForm
        request={request}
        values={registration}
        change={(key, value) => setRegistration((known) => ({ ...known, [key]: value }))}
        onCodeSent={() => {
          // The first code starts a wait of 60, a code sent again one of 120.
          startWait(60);
          setCodeSent(true);
        }}
      />
    </AccountCard>
  );
}
