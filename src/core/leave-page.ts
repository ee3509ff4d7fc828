let isLeaving = false;

/** The client goes on by itself, in another firm or without a user: nobody is asked about what was entered here. */
export function leavePage(path?: string): void {
  isLeaving = true;
  if (path) location.assign(path);
  else location.reload();
}

export function isLeavingPage(): boolean {
  return isLeaving;
}
