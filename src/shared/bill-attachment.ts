/** What a bill may be that is handed in to be scanned. */

export const maxBillBytes = 10 * 1024 * 1024;

export const billFileTypes: readonly string[] = [
  'application/pdf',
  'image/jpeg',
  'image/png',
  'image/webp',
];
