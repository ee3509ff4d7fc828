/*
 * Turns a session into the texts the header shows, with a fallback for each empty field, and a
 * name into initials.
 */
import type { Session } from '@/core/session';

export interface Profile {
  userName: string;
  role: string;
  firmName: string;
  year: string;
}

export function profileOf({ userName, role, firmName, financialYear }: Session): Profile {
  return {
    userName: userName || 'ADMIN',
    role: role || 'Super Admin',
    firmName: firmName || 'Plovex',
    year: `FY ${financialYear || '26-27'}`,
  };
}

/** The first letters of the first and the last word. */
export function initialsOf(name: string): string {
  // Words start at a letter or digit, so "(Asha) K. Rao" gives AR; one word gives one letter.
  const words = name.match(/[\p{L}\p{N}][\p{L}\p{M}\p{N}]*/gu) ?? [];
  const letters = [words[0], words.length > 1 ? words.at(-1) : undefined];
  return letters
    .map((word) => [...(word ?? '')][0] ?? '')
    .join('')
    .toUpperCase();
}
