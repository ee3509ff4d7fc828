/*
 * Draws a QR code into the brightness plane of a single video frame and writes it as an
 * uncompressed Y4M file.
 */
import { readFile, writeFile } from 'node:fs/promises';
import { createRequire } from 'node:module';
import { prepareZXingModule, writeBarcode } from 'zxing-wasm/writer';

const writer = createRequire(import.meta.url).resolve('zxing-wasm/writer/zxing_writer.wasm');
const width = 640;
const height = 480;
const dot = 8;

/** Writes a film of one still frame that shows a code, as the browser's simulated camera plays it. */
export async function filmOfCode(code: string, file: string): Promise<void> {
  prepareZXingModule({ overrides: { wasmBinary: (await readFile(writer)).buffer as ArrayBuffer } });
  const { symbol, error } = await writeBarcode(code, { format: 'QRCode' });
  if (error) throw new Error(error);
  const light = Buffer.alloc(width * height, 255);
  // With 29 modules the code is 232 pixels wide and left is 204; more than 60 would not fit the
  // height of 480.
  const left = (width - symbol.width * dot) / 2;
  const top = (height - symbol.height * dot) / 2;
  for (let y = 0; y < symbol.height * dot; y += 1) {
    for (let x = 0; x < symbol.width * dot; x += 1) {
      const shade = symbol.data[Math.floor(y / dot) * symbol.width + Math.floor(x / dot)] ?? 255;
      light[(top + y) * width + left + x] = shade;
    }
  }
  const head = `YUV4MPEG2 W${width} H${height} F10:1 Ip A1:1 C420\nFRAME\n`;
  // In 4:2:0 the two colour planes together take half as many bytes as the brightness; 128 is no
  // colour.
  await writeFile(
    file,
    Buffer.concat([Buffer.from(head), light, Buffer.alloc(light.length / 2, 128)]),
  );
}
