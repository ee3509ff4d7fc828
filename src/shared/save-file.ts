const linkLifetime = 10_000;

/** Hands a file to the browser's download and answers the temporary link that it comes from. */
export function saveFile(content: Blob, filename: string): string {
  const link = URL.createObjectURL(content);
  const anchor = document.createElement('a');
  anchor.href = link;
  anchor.download = filename;
  anchor.click();
  setTimeout(() => URL.revokeObjectURL(link), linkLifetime);
  return link;
}
