import { useNavigate } from 'react-router';
import { dropSecondPress } from './keys/second-press';

/** One step back; a screen that a window began with has none, and leads to the given path. */
export function useGoBack(start = '/dashboard'): () => void {
  const navigate = useNavigate();
  return () => {
    // The screen before has its own way back in the same place.
    dropSecondPress();
    // The router's count of steps: the browser's own holds what the window showed before, too.
    const { idx: steps = 0 } = (window.history.state ?? {}) as { idx?: number };
    if (steps > 0) navigate(-1);
    else navigate(start);
  };
}
