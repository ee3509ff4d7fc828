const sameCodeAfter = 1400;

/** A code held before the camera is found in every frame, and counts once. */
export function codeMemory(now = () => performance.now()) {
  let last: { code: string; at: number } | undefined;
  return {
    isRepeated(code: string): boolean {
      const at = now();
      if (last?.code === code && at - last.at < sameCodeAfter) return true;
      last = { code, at };
      return false;
    },
  };
}
