/** Set by the build: what the service gives to whoever has no password of his own. */
declare const __DEFAULT_USER_PASSWORD__: string;

/** Empty where the build does not tell it. */
export const defaultUserPassword = __DEFAULT_USER_PASSWORD__;
