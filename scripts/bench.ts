import { readdir } from 'node:fs/promises';

/** Every file in `bench/` joins by being there: its default export measures and prints. */
const folder = new URL('./bench/', import.meta.url);
const wanted = process.argv.slice(2);
const files = (await readdir(folder)).filter((file) => file.endsWith('.ts')).sort();
for (const file of files) {
  if (wanted.length > 0 && !wanted.some((name) => file.startsWith(name))) continue;
  const { default: measure }: { default: () => Promise<void> } = await import(
    new URL(file, folder).href
  );
  console.log(`\n${file.replace('.ts', '').replaceAll('-', ' ')}`);
  await measure();
}
