/** Set by the build: the origin of the service this client talks to. */
declare const __SERVICE_URL__: string;

/**
 * Browser tests start the built client against a sandbox on a port of their own, which no build can
 * know. They set this global before the page loads; the product never looks at it.
 */
function addressOfTestRun(): string | undefined {
  if (import.meta.env.MODE !== 'test') return undefined;
  return (globalThis as { norvaneServiceUrl?: string }).norvaneServiceUrl;
}

/** The service's origin, without a trailing slash. */
export const defaultServiceEndpoint = (addressOfTestRun() ?? __SERVICE_URL__).replace(/\/+$/, '');
