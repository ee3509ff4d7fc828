/** By the path from which a page loads them; without a sign-in, as pictures in a page are. */
const pictures = new Map<string, string>();

/** Keeps a picture that was sent whole, and answers its path; a path comes back as it is. */
export function keepPicture(sent: unknown): unknown {
  const [, type] = /^data:image\/(\w+);base64,/.exec(String(sent)) ?? [];
  if (!type) return sent;
  const path = `/uploads/${crypto.randomUUID()}.${type}`;
  pictures.set(path, String(sent));
  return path;
}

export async function pictureAt(path: string): Promise<Response | undefined> {
  const picture = pictures.get(path);
  if (picture) return new Response(await (await fetch(picture)).blob());
  return undefined;
}

/** The same, whole, for a page that loads nothing. */
export function pictureData(path: unknown): string | undefined {
  return pictures.get(String(path));
}
