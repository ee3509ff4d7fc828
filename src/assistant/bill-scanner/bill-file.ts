export const maxBillBytes = 10 * 1024 * 1024;

export const billFileTypes: readonly string[] = [
  'application/pdf',
  'image/jpeg',
  'image/png',
  'image/webp',
];

const billFileName = /\.(pdf|jpe?g|png|webp)$/i;

/** What the file chooser offers. */
export const offeredFiles = '.pdf,.jpg,.jpeg,.png,.webp,application/pdf,image/*';

/** Why a file cannot be read as a bill; nothing when it can. Some systems know no type for a file. */
export function billFileFault({ name, type, size }: File): string | undefined {
  if (size > maxBillBytes) return 'File exceeds 10 MB limit.';
  const isBill = type === '' || billFileTypes.includes(type) || billFileName.test(name);
  return isBill ? undefined : 'Supported formats: PDF, JPG, PNG, WebP.';
}
