import { alertController, loadingController } from '@ionic/core/components';
import { defineCustomElement as defineAlert } from '@ionic/core/components/ion-alert.js';
import { defineCustomElement as defineLoading } from '@ionic/core/components/ion-loading.js';
import { dropSecondPress } from './second-press';

export interface Question {
  title?: string;
  message: string;
  /** Text of the button that goes ahead. */
  action?: string;
  cancel?: string;
  /** The action destroys something: it is shown so, and Enter alone does not start it. */
  danger?: boolean;
}

export type Tone = 'neutral' | 'success' | 'warning' | 'danger';

export interface NoticeOptions {
  tone?: Tone;
  /** Milliseconds on screen. */
  duration?: number;
}

export interface Busy {
  update(text: string): void;
  done(): void;
}

/** Asks, and answers true only for the action itself: Cancel, Escape and a click beside are no. */
export function confirm({
  title = 'Please confirm',
  message,
  action = 'OK',
  cancel = 'Cancel',
  danger = false,
}: Question): Promise<boolean> {
  return ask(title, message, [
    { text: cancel, role: 'cancel', focused: danger },
    { text: action, role: 'confirm', focused: !danger, cssClass: danger ? 'nv-danger' : '' },
  ]);
}

/** Says something that has to be read before going on. */
export async function inform(
  message: string,
  { title = 'Notice', subtitle, action = 'OK' }: Notice = {},
) {
  await ask(title, message, [{ text: action, role: 'cancel', focused: true }], subtitle);
}

interface Notice {
  title?: string;
  subtitle?: string;
  action?: string;
}

interface Answer {
  text: string;
  role: 'cancel' | 'confirm';
  focused: boolean;
  cssClass?: string;
}

async function ask(
  header: string,
  message: string,
  answers: Answer[],
  subHeader?: string,
): Promise<boolean> {
  dropSecondPress();
  defineAlert();
  const alert = await alertController.create({
    header,
    subHeader,
    message,
    // The answer can be given with the next key.
    animated: false,
    buttons: answers.map(({ text, role, focused, cssClass = '' }) => ({
      text,
      role,
      cssClass: focused ? `${cssClass} nv-first` : cssClass,
    })),
  });
  const answered = alert.onDidDismiss();
  await alert.present();
  alert.querySelector<HTMLElement>('.nv-first')?.focus();
  return (await answered).role === 'confirm';
}

let notices: HTMLElement | undefined;
let hiding: ReturnType<typeof setTimeout>;

/**
 * A passing notice; a newer one takes the place of the one on screen. The toolkit's own would count
 * as the topmost dialog, and Escape would close nothing while it stands.
 */
export function notify(message: string, { tone = 'neutral', duration = 3000 }: NoticeOptions = {}) {
  if (!notices) {
    notices = document.createElement('div');
    notices.className = 'nv-notices';
    notices.role = 'status';
    document.body.append(notices);
  }
  const notice = document.createElement('div');
  notice.className = `nv-notice nv-notice-${tone}`;
  notice.textContent = message;
  notices.replaceChildren(notice);
  clearTimeout(hiding);
  hiding = setTimeout(() => notice.remove(), duration);
}

/** Covers the whole window until `done`, for work that must not be disturbed. */
export function busy(text: string): Busy {
  dropSecondPress();
  defineLoading();
  const cover = loadingController.create({
    message: text,
    spinner: 'circular',
  });
  const shown = cover.then((loading) => loading.present());
  return {
    update(next) {
      void cover.then((loading) => {
        loading.message = next;
      });
    },
    done() {
      void shown.then(async () => (await cover).dismiss());
    },
  };
}
