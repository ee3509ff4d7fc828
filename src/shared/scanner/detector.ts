import type { BarcodeDetector, BarcodeFormat } from 'barcode-detector/ponyfill';
import readerUrl from 'zxing-wasm/reader/zxing_reader.wasm?url';

const formats: BarcodeFormat[] = [
  'code_128',
  'code_39',
  'code_93',
  'ean_13',
  'ean_8',
  'upc_a',
  'upc_e',
  'itf',
  'codabar',
  'qr_code',
  'data_matrix',
];

type DetectorClass = typeof BarcodeDetector;

/** Finds codes in a picture: the browser's own detector, or the package that stands in for it. */
export async function createDetector(): Promise<BarcodeDetector> {
  const Detector = (await ownDetector()) ?? (await loadStandIn());
  try {
    return new Detector({ formats });
  } catch {
    return new Detector();
  }
}

/** Some browsers have the class and nothing behind it: then it knows no format. */
async function ownDetector(): Promise<DetectorClass | undefined> {
  const { BarcodeDetector: Own } = globalThis as { BarcodeDetector?: DetectorClass };
  const known = await Own?.getSupportedFormats().catch(() => []);
  return known && known.length > 0 ? Own : undefined;
}

async function loadStandIn(): Promise<DetectorClass> {
  const [{ BarcodeDetector: StandIn, prepareZXingModule }, answer] = await Promise.all([
    import('barcode-detector/ponyfill'),
    fetch(readerUrl),
  ]);
  if (!answer.ok) throw new Error('Unable to load the barcode reader.');
  // Handed over as bytes: by its address it would have to be served under a type of its own.
  prepareZXingModule({ overrides: { wasmBinary: await answer.arrayBuffer() } });
  return StandIn;
}
