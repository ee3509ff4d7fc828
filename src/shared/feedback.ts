import type { AlertButton, AlertOptions } from '@ionic/core/components';
import { alertController, loadingController } from '@ionic/core/components';
import { defineCustomElement as defineAlert } from '@ionic/core/components/ion-alert.js';
import { defineCustomElement as defineLoading } from '@ionic/core/components/ion-loading.js';
import { dropSecondEnter, dropSecondPress } from './keys/second-press';
import { forgetKeys } from './keys/typed-ahead';

export interface Question {
  title?: string;
  message: string;
  /** Text of the button that goes ahead. */
  action?: string;
  cancel?: string;
  /** The action destroys something: it is shown so, and Enter alone does not start it. */
  danger?: boolean;
}

export interface TextQuestion extends Question {
  /** What the field holds at first. */
  value?: string;
  placeholder?: string;
  type?: 'text' | 'email' | 'tel';
}

export type Tone = 'neutral' | 'success' | 'warning' | 'danger';

export interface NoticeOptions {
  tone?: Tone;
  /** Milliseconds on screen. */
  duration?: number;
}

export interface Busy {
  update(text: string): void;
  /** Answers when nothing is covered any more. */
  done(): Promise<void>;
}

/** Asks, and answers true only for the action itself: Cancel, Escape and a click beside are no. */
export async function confirm(question: Question): Promise<boolean> {
  return (await decide(question)) === 'confirm';
}

const answers = ['confirm', 'other', 'cancel'] as const;

/** Asks where there may be another way to go ahead. Escape and a click beside are no answer, unlike Cancel. */
export async function decide(
  question: Question & { other?: string | undefined },
): Promise<(typeof answers)[number] | undefined> {
  const [cancel, action] = answersTo(question);
  const other = question.other ? [{ text: question.other, role: 'other' }] : [];
  const { role } = await ask({ ...headingOf(question), buttons: [cancel, ...other, action] });
  return answers.find((answer) => answer === role);
}

/**
 * Asks for a text and answers it as it was typed, also when the field was emptied. Cancel, Escape
 * and a click beside answer nothing.
 */
export async function prompt(question: TextQuestion): Promise<string | undefined> {
  const { message, value, placeholder, type = 'text', danger } = question;
  const { role, data } = await ask({
    ...headingOf(question),
    inputs: [
      {
        name: 'text',
        type,
        value,
        placeholder,
        cssClass: 'nv-first',
        attributes: { 'aria-label': message, onKeyDown: danger ? undefined : answerOnEnter },
      },
    ],
    buttons: answersTo(question),
  });
  return role === 'confirm' ? data.values.text : undefined;
}

/** Says something that has to be read before going on. */
export async function inform(
  message: string,
  { title = 'Notice', subtitle, action = 'OK' }: Notice = {},
) {
  const buttons = [{ text: action, role: 'cancel', cssClass: 'nv-first' }];
  await ask({ header: title, subHeader: subtitle, message, buttons });
}

interface Notice {
  title?: string;
  subtitle?: string;
  action?: string;
}

const headingOf = ({ title = 'Please confirm', message }: Question) => ({ header: title, message });

function answersTo({
  action = 'OK',
  cancel = 'Cancel',
  danger,
}: Question): [AlertButton, AlertButton] {
  return [
    { text: cancel, role: 'cancel', cssClass: danger ? 'nv-first' : '' },
    { text: action, role: 'confirm', cssClass: danger ? 'nv-danger' : 'nv-first' },
  ];
}

/** The first element of the class `nv-first` gets the focus. */
async function ask(options: AlertOptions) {
  dropSecondPress();
  dropSecondEnter();
  defineAlert();
  // The answer can be given with the next key.
  const alert = await alertController.create({ ...options, animated: false });
  const answered = alert.onDidDismiss();
  await alert.present();
  const first = alert.querySelector<HTMLElement>('.nv-first');
  first?.focus();
  if (first instanceof HTMLInputElement) first.select();
  // Also what was typed while it was coming.
  forgetKeys();
  return answered;
}

function answerOnEnter({ key, repeat, target }: KeyboardEvent) {
  if (key !== 'Enter' || repeat) return;
  const alert = (target as HTMLElement).closest('ion-alert');
  alert?.querySelector<HTMLElement>('.alert-button-role-confirm')?.click();
}

let notices: HTMLElement | undefined;
let hiding: ReturnType<typeof setTimeout>;

/**
 * A passing notice; a newer one takes the place of the one on screen. The toolkit's own would count
 * as the topmost dialog, and Escape would close nothing while it stands. The answer takes it back.
 */
export function notify(
  message: string,
  { tone = 'neutral', duration = 3000 }: NoticeOptions = {},
): () => void {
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
  const remove = () => notice.remove();
  hiding = setTimeout(remove, duration);
  return remove;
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
    async done() {
      await shown;
      await (await cover).dismiss();
    },
  };
}
