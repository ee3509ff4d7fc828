import { shareFromPhone, writePhoneFile } from '@/core/phone';

export interface SharedFile {
  /** As it lies on the phone. */
  fileName: string;
  /** No when the user has closed the share sheet; the file is kept all the same. */
  exported: boolean;
}

/**
 * The letters of every script stay, with the signs and joiners that belong to them. Any other character may lead
 * out of the folder, or be refused by the phone.
 */
export function safeFileName(name: string): string {
  return name.replace(/[^\p{L}\p{M}\p{N}\p{Join_C}._-]/gu, '_');
}

/** Keeps a file on the phone and offers it to the user's apps. */
export async function saveAndShareFile(
  name: string,
  content: Blob | string,
  dialogTitle: string,
): Promise<SharedFile> {
  const fileName = safeFileName(name);
  // A copy to find again later; the file can be shared without it.
  await writePhoneFile('documents', `Norvane/${fileName}`, content).catch(() => {});
  const url = await writePhoneFile('cache', fileName, content);
  return { fileName, exported: await shareFromPhone({ title: fileName, url, dialogTitle }) };
}
