/**
 * The phone's facilities. Their packages are loaded only on a phone; in the desktop window nothing
 * of them runs.
 */

/** The phone app's native side announces itself before the page's own scripts run. */
interface NativeBridge {
  isNativePlatform?: () => boolean;
}

export function isPhone(): boolean {
  const bridge = (globalThis as { Capacitor?: NativeBridge }).Capacitor;
  return bridge?.isNativePlatform?.() ?? false;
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
