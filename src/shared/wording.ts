/** A title in the middle of a sentence: "sales quotation", "GST payment". */
export function inSentence(title: string): string {
  return title.replace(/\b[A-Z](?=[a-z])/g, (letter) => letter.toLowerCase());
}

export function capitalised(text: string): string {
  return text.charAt(0).toUpperCase() + text.slice(1);
}

/** Capitals at the start of each word. Names are typed through it, so all else stays as typed. */
export function titleCase(text: string): string {
  return text.replace(/(?<!\S)[a-z]/g, (letter) => letter.toUpperCase());
}
