import { defaultServiceEndpoint } from '@/core/service-address';

const largest = 5 * 1024 * 1024;

const printable = /^image\/(png|jpeg|jpg|gif|webp)$/i;

/** Why a file cannot be used, if so. What it is called stands in front. */
export function pictureRefusal(
  { type, size }: Pick<File, 'type' | 'size'>,
  name: string,
): string | undefined {
  if (!printable.test(type)) return `${name} must be an image file (PNG, JPG, JPEG, GIF, WEBP).`;
  if (size > largest) return `${name} file size should be less than 5MB.`;
  return undefined;
}

/** The whole file as a data URL; none when it cannot be read, or is no picture whatever its name says. */
export async function readPicture(file: File): Promise<string | undefined> {
  const url = await new Promise<string>((done) => {
    const reader = new FileReader();
    reader.onload = () => done(String(reader.result));
    reader.onerror = () => done('');
    reader.readAsDataURL(file);
  });
  const picture = new Image();
  picture.src = url;
  return picture.decode().then(
    () => url,
    () => undefined,
  );
}

export function isUnsavedPicture(value: string): boolean {
  return value.startsWith('data:');
}

/** Where a picture can be loaded; stored ones may be told by their path on the service alone. */
export function resolveFirmImageUrl(value: string): string {
  if (!value || /^(data:|https?:\/\/)/.test(value)) return value;
  return `${defaultServiceEndpoint}/${value.replace(/^\/+/, '')}`;
}
