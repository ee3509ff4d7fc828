/** A title in the middle of a sentence: "sales quotation", "GST payment". */
export function inSentence(title: string): string {
  return title.replace(/\b[A-Z](?=[a-z])/g, (letter) => letter.toLowerCase());
}
