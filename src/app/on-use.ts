const signs = ['focus', 'pointerdown', 'keydown'];

/** Calls whenever the user turns to this window or works in it. Answers how to stop that. */
export function onUse(look: () => void): () => void {
  for (const sign of signs) addEventListener(sign, look, true);
  return () => {
    for (const sign of signs) removeEventListener(sign, look, true);
  };
}
