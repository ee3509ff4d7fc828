/** One rule of a form. The order of a list of checks is the order in which the user is told. */
export interface Check<Values> {
  /** The field to which the message belongs. */
  key?: keyof Values & string;
  fails: (values: Values) => boolean;
  message: string | ((values: Values) => string);
}

export interface Failure<Values> {
  key?: keyof Values & string;
  message: string;
}

/** The first check that fails, in words; later ones are not even asked. */
export function firstFailure<Values>(
  checks: readonly Check<Values>[],
  values: Values,
): Failure<Values> | undefined {
  const failed = checks.find((check) => check.fails(values));
  return failed && inWords(failed, values);
}

/** The first failure of each field, for a form that marks them all. */
export function allFailures<Values>(
  checks: readonly Check<Values>[],
  values: Values,
): Failure<Values>[] {
  const failures: Failure<Values>[] = [];
  for (const check of checks) {
    const isTold = failures.some(({ key }) => key !== undefined && key === check.key);
    if (!isTold && check.fails(values)) failures.push(inWords(check, values));
  }
  return failures;
}

function inWords<Values>({ key, message }: Check<Values>, values: Values): Failure<Values> {
  return { key, message: typeof message === 'function' ? message(values) : message };
}

/** The usual first checks: nothing but blanks counts as missing. */
export function missing<Values>(key: keyof Values & string, message: string): Check<Values> {
  return { key, message, fails: (values) => String(values[key] ?? '').trim() === '' };
}
