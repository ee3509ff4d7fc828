const closedCheck = 1000;

export interface WaitingWindow {
  show(link: string): void;
  close(): void;
}

/**
 * A window for a PDF that is still on its way. It has to be opened within the user's press: one that
 * opens after a slow answer is blocked as a pop-up.
 */
export function openWaitingWindow(): WaitingWindow {
  // A window for the PDF alone, without the tabs and the address bar of a browser.
  const opened = window.open('', '_blank', 'popup,width=1100,height=800');
  if (!opened) throw new Error('The window for the PDF was blocked. Please allow pop-ups.');
  opened.document.title = 'PDF';
  opened.document.body.textContent = 'Loading PDF...';
  return {
    show(link) {
      opened.location.replace(link);
      // As long as it is open, the window may load the PDF again or save it.
      const check = setInterval(() => {
        if (!opened.closed) return;
        clearInterval(check);
        URL.revokeObjectURL(link);
      }, closedCheck);
    },
    close: () => opened.close(),
  };
}

let printed: HTMLIFrameElement | undefined;

/** Opens the print dialog on a PDF. The frame stays until the next one, since printing reads on. */
export async function printFromFrame(pdf: Blob): Promise<void> {
  if (printed) {
    URL.revokeObjectURL(printed.src);
    printed.remove();
  }
  const frame = document.createElement('iframe');
  // A frame that is not drawn at all would not load the PDF.
  frame.style.cssText = 'position: fixed; width: 0; height: 0; border: 0; visibility: hidden';
  frame.src = URL.createObjectURL(pdf);
  const loaded = new Promise((resolve) => frame.addEventListener('load', resolve, { once: true }));
  document.body.append(frame);
  printed = frame;
  await loaded;
  frame.contentWindow?.print();
}
