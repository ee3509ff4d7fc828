/** One run of a camera. Aborting its signal ends it, also while it is still starting. */
export interface CameraRun {
  onCode: (code: string) => void;
  signal: AbortSignal;
}

export class CameraRefused extends Error {}

/** A refusal by the user or the system is told apart, for only they can take it back. */
export function isRefusal(failure: unknown): boolean {
  if (failure instanceof CameraRefused) return true;
  const { name = '', message = '' } = (failure ?? {}) as Partial<Error>;
  return name === 'NotAllowedError' || /permission/i.test(message);
}
