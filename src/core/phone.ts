/**
 * The phone's facilities. Their packages are loaded only on a phone; in the desktop window nothing
 * of them runs.
 */

/** The phone app's native side announces itself before the page's own scripts run. */
interface NativeBridge {
  isNativePlatform?: () => boolean;
  getPlatform?: () => string;
}

function nativeBridge(): NativeBridge | undefined {
  return (globalThis as { Capacitor?: NativeBridge }).Capacitor;
}

export function isPhone(): boolean {
  return nativeBridge()?.isNativePlatform?.() ?? false;
}

export function isAndroidPhone(): boolean {
  return isPhone() && nativeBridge()?.getPlatform?.() === 'android';
}

/** Shows the phone's status bar in the client's colours. Refused calls have no effect. */
export async function showStatusBar(): Promise<void> {
  if (!isPhone()) return;
  const { StatusBar, Style } = await import('@capacitor/status-bar');
  await Promise.allSettled([
    StatusBar.show(),
    StatusBar.setStyle({ style: Style.Light }),
    StatusBar.setBackgroundColor({ color: '#ffffff' }),
  ]);
}

/** The cache serves for what is only shown or shared; what the user saves goes to the documents. */
export type PhoneFolder = 'cache' | 'documents';

/** Writes a file, or a text as one, and answers where it lies. */
export async function writePhoneFile(
  folder: PhoneFolder,
  path: string,
  content: Blob | string,
): Promise<string> {
  const { Directory, Encoding, Filesystem } = await import('@capacitor/filesystem');
  const file =
    typeof content === 'string'
      ? { path, data: content, encoding: Encoding.UTF8 }
      : { path, data: await blobToBase64(content) };
  const write = async (directory: (typeof Directory)[keyof typeof Directory]) =>
    (await Filesystem.writeFile({ ...file, directory, recursive: true })).uri;
  if (folder === 'cache') return write(Directory.Cache);
  try {
    return await write(Directory.Documents);
  } catch {
    // Some phones keep their documents closed to apps; the app's own folder is always open.
    return write(Directory.Data);
  }
}

function blobToBase64(content: Blob): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(String(reader.result).replace(/^[^,]*,/, ''));
    reader.onerror = () => reject(reader.error ?? new Error('Failed to read file blob.'));
    reader.readAsDataURL(content);
  });
}

export interface PhoneShare {
  title: string;
  text?: string;
  url: string;
  dialogTitle: string;
}

/**
 * Opens the phone's share sheet, and answers whether something was chosen there. Closing it without
 * a choice is no failure.
 */
export async function shareFromPhone(share: PhoneShare): Promise<boolean> {
  const { Share } = await import('@capacitor/share');
  try {
    await Share.share(share);
    return true;
  } catch (error) {
    if (error instanceof Error && /cancel/i.test(error.message)) return false;
    throw error;
  }
}

export interface PdfDownload {
  url: string;
  headers: Record<string, string>;
  filename: string;
  title: string;
}

interface PdfDownloader {
  downloadPdf(download: PdfDownload): Promise<{ path?: string; uri?: string; filename?: string }>;
}

/** On Android the app's own plugin asks for the PDF and saves it among the user's downloads. */
export async function downloadPdfOnAndroid(
  download: PdfDownload,
): Promise<{ path: string; filename: string }> {
  const { registerPlugin } = await import('@capacitor/core');
  const saved = await registerPlugin<PdfDownloader>('PdfDownloader').downloadPdf(download);
  return { path: saved.path || saved.uri || '', filename: saved.filename || download.filename };
}

/** The version of the installed app; the pages alone know only their own. */
export async function readPhoneAppVersion(): Promise<{ version: string; build: string }> {
  const { App } = await import('@capacitor/app');
  return App.getInfo();
}

/** Answers how to stop listening. */
export async function onPhoneForeground(listener: () => void): Promise<() => void> {
  const { App } = await import('@capacitor/app');
  const handle = await App.addListener('appStateChange', ({ isActive }) => {
    if (isActive) listener();
  });
  return () => void handle.remove();
}

export async function minimizePhoneApp(): Promise<void> {
  if (!isPhone()) return;
  const { App } = await import('@capacitor/app');
  await App.minimizeApp();
}

export interface StoreUpdate {
  version?: string;
  build?: string;
  /** The store can install it from within the app. */
  isInstallable: boolean;
}

/** What the phone's store offers beyond the installed app. */
export async function findStoreUpdate(): Promise<StoreUpdate | undefined> {
  const { AppUpdate, AppUpdateAvailability } = await import('@capawesome/capacitor-app-update');
  const info = await AppUpdate.getAppUpdateInfo();
  if (info.updateAvailability !== AppUpdateAvailability.UPDATE_AVAILABLE) return undefined;
  return {
    version: info.availableVersionName,
    build: info.availableVersionCode,
    isInstallable: info.immediateUpdateAllowed ?? false,
  };
}

/** Answers false when the user declines; a store that cannot install it is a failure. */
export async function installStoreUpdate(): Promise<boolean> {
  const { AppUpdate, AppUpdateResultCode } = await import('@capawesome/capacitor-app-update');
  const { code } = await AppUpdate.performImmediateUpdate();
  if (code === AppUpdateResultCode.OK) return true;
  if (code === AppUpdateResultCode.CANCELED) return false;
  throw new Error(`The store answered with ${AppUpdateResultCode[code] ?? code}.`);
}

export async function openPhoneStore(): Promise<void> {
  const { AppUpdate } = await import('@capawesome/capacitor-app-update');
  await AppUpdate.openAppStore();
}

/** The phone's own scanner. It draws the picture of its camera beneath the page. */
export interface PhoneScanner {
  isSupported: () => Promise<boolean>;
  /** Asks the user where nobody has answered yet. */
  mayUseCamera: () => Promise<boolean>;
  start: (onCode: (code: string) => void, onError: (message: string) => void) => Promise<void>;
  stop: () => Promise<void>;
  hasTorch: () => Promise<boolean>;
  /** Answers whether it is lit now. */
  toggleTorch: () => Promise<boolean>;
  openSettings: () => Promise<void>;
}

export async function loadPhoneScanner(): Promise<PhoneScanner> {
  const { BarcodeScanner, LensFacing } = await import('@capacitor-mlkit/barcode-scanning');
  const isAllowed = ({ camera }: { camera: string }) =>
    camera === 'granted' || camera === 'limited';
  return {
    isSupported: async () => (await BarcodeScanner.isSupported()).supported,
    mayUseCamera: async () =>
      isAllowed(await BarcodeScanner.checkPermissions()) ||
      isAllowed(await BarcodeScanner.requestPermissions()),
    start: async (onCode, onError) => {
      await BarcodeScanner.removeAllListeners();
      await BarcodeScanner.addListener('barcodesScanned', ({ barcodes: [first] }) =>
        onCode(first?.rawValue || first?.displayValue || ''),
      );
      await BarcodeScanner.addListener('scanError', ({ message }) => onError(message));
      await BarcodeScanner.startScan({ lensFacing: LensFacing.Back });
    },
    stop: async () => {
      await Promise.allSettled([BarcodeScanner.removeAllListeners(), BarcodeScanner.stopScan()]);
    },
    hasTorch: async () => (await BarcodeScanner.isTorchAvailable()).available,
    toggleTorch: async () => {
      await BarcodeScanner.toggleTorch();
      return (await BarcodeScanner.isTorchEnabled()).enabled;
    },
    openSettings: () => BarcodeScanner.openSettings(),
  };
}
