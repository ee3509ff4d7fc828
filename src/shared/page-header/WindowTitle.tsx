import { useApp } from '@/core/app-context';
import { useScreenName } from './ScreenName';

/**
 * Calls the window by its screen and the books that are open: of two firms with nearly the same name, or two
 * years, the screens look alike. It belongs beside the heading of whatever fills the page.
 */
export function WindowTitle({ screen }: { screen: string }) {
  const { firmId, firmName, financialYear } = useApp().session;
  useScreenName(screen);
  return firmId > 0 && <title>{`${screen} - ${firmName} ${financialYear}`}</title>;
}
