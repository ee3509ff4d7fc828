import type { ContentfulStatusCode } from 'hono/utils/http-status';

/** Where a page of rows stands in its list, as list answers tell it. */
export interface PageOfRows {
  total: number;
  page: number;
  per_page: number;
  last_page: number;
  offset: number;
}

/** The envelope of every answer. */
export interface Envelope {
  status: boolean;
  message: string;
  data?: unknown;
  errors?: Record<string, unknown>;
  meta?: PageOfRows;
}

export function ok(data: unknown = null, message = 'Success', meta?: PageOfRows): Response {
  const body: Envelope = { status: true, message, data };
  if (meta) body.meta = meta;
  return Response.json(body);
}

/** Thrown anywhere below a route: the answer is then this refusal, in the envelope. */
export class Refusal extends Error {
  constructor(
    message: string,
    readonly status: ContentfulStatusCode,
    readonly errors: Record<string, unknown> = {},
  ) {
    super(message);
  }

  answer(): Response {
    const body: Envelope = { status: false, message: this.message, errors: this.errors };
    return Response.json(body, { status: this.status });
  }
}

/** Ends the request with a refusal: `throw refuse('Unknown GSTIN.', 200)`. */
export function refuse(
  message: string,
  status: ContentfulStatusCode = 422,
  errors: Record<string, unknown> = {},
): Refusal {
  return new Refusal(message, status, errors);
}

/** A refusal that names the fields at fault, each with its text. */
export function refuseFields(errors: Record<string, string>): Refusal {
  const texts = Object.fromEntries(Object.entries(errors).map(([field, text]) => [field, [text]]));
  return new Refusal(Object.values(errors)[0] ?? 'The given data was invalid.', 422, texts);
}
