import { passwordRule } from '@/shared/code-tables/users';
import type { Check } from '@/shared/form/checks';

type TextKey<Values> = {
  [Key in keyof Values]: Values[Key] extends string ? Key : never;
}[keyof Values] &
  string;

/** Signing in cuts the blanks off, so such a password would never be accepted. */
export function blankAround<Values>(key: TextKey<Values>): Check<Values> {
  return {
    fails: (values) => {
      const password = String(values[key]);
      return password !== password.trim();
    },
    message: 'Password must not begin or end with a space.',
  };
}

export function tooWeak<Values>(key: TextKey<Values>, message: string): Check<Values> {
  return { fails: (values) => !passwordRule.test(String(values[key])), message };
}
