import { apiErrorText, describeApiError, saveFailureText } from '@/core/failure-text';
import { isUnanswered } from '@/core/request-failures';

export interface ValidationErrors {
  /** By the name of the field that the service has refused. */
  errors: Record<string, string>;
  /** All that is wrong, for an alert. */
  alertMessage: string;
  /** The first of it, for a notice. */
  toastMessage: string;
}

/**
 * A failed request in words. One that files or cancels (`mayBeDone`) may have reached the portal although
 * its answer was lost, which the text then says.
 */
export function formatApiValidationErrors(failure: unknown, mayBeDone = false): ValidationErrors {
  const { fieldErrors: errors } = describeApiError(failure, '');
  const texts = Object.values(errors);
  const unnamed = isUnanswered(failure)
    ? 'No connection.'
    : 'Validation failed. Please verify required fields.';
  const headline = (mayBeDone ? saveFailureText : apiErrorText)(failure, unnamed);
  const list = texts.map((text) => `• ${text}`);
  return {
    errors,
    alertMessage: list.length > 0 ? [headline, '', ...list].join('\n') : headline,
    toastMessage: texts[0] ?? headline,
  };
}
