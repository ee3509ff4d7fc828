export const openChatNotification = 'nv-open-askcorvelai';

/** Opens the chat from anywhere; without Corvel's master switch nobody listens. */
export function openAskCorvel(): void {
  window.dispatchEvent(new CustomEvent(openChatNotification));
}
