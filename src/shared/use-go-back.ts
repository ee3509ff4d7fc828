import { useNavigate } from 'react-router';

/** One step back; a screen that a window began with has none, and leads to the given path. */
export function useGoBack(start = '/dashboard'): () => void {
  const navigate = useNavigate();
  return () => {
    if (window.history.length > 1) navigate(-1);
    else navigate(start);
  };
}
