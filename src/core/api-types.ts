/** The envelope of every answer of the service. */
export interface ApiResponse<T = unknown> {
  /** False means failure even inside HTTP 200. */
  status: boolean;
  message?: string;
  data?: T;
  errors?: AnswerErrors;
  meta?: PaginationMeta;
}

/** Field name to a text or a list of texts; the service also puts its session signals here. */
export type AnswerErrors = Record<string, unknown>;

export interface PaginationMeta {
  total: number;
  page: number;
  per_page: number;
  last_page: number;
  offset: number;
}

export interface PaginatedResult<Row = unknown> {
  data: Row[];
  meta: PaginationMeta;
}

/** Asks for an account. The one-time code and the consent come with the second request only. */
export interface RegistrationRequest {
  client_name: string;
  client_mobile_no: string;
  client_email?: null;
  otp?: string;
  password: string;
  is_ca: boolean;
  ca_membership_no: string | null;
  has_ref_code: boolean;
  ref_code: string | null;
  whatsapp_opt_in?: boolean;
}

/** Null, undefined and empty texts are not sent. */
export type QueryParams = Record<string, string | number | boolean | null | undefined>;

export interface RequestOptions {
  /** Sent beside the client's own. Copies are filed by address alone, so such a read keeps none. */
  headers?: Record<string, string>;
  /** Milliseconds after which it counts as lost, in place of the usual ones. */
  wait?: number;
}

export interface ReadOptions extends RequestOptions {
  /**
   * Raise a failed or refused read instead of answering with the last stored copy or an empty list.
   * Needed for whatever is saved back, exported or filed.
   */
  strict?: boolean;
  /**
   * Raise a failed read that no stored copy can stand in for. Needed where an empty list is shown as
   * "there is nothing".
   */
  needsAnswer?: boolean;
  /**
   * Never shown as it comes, such as a part of a list: no copy of it is stored, and other requests go first.
   */
  isInPassing?: boolean;
}

export interface ApiErrorDetails {
  status?: number;
  errors?: AnswerErrors;
  response?: ApiResponse;
  passwordChangeRequired?: boolean;
  sessionReplaced?: boolean;
}

/** What a failed request raises; `message` can be shown to the user as it stands. */
export class ApiError extends Error {
  override readonly name = 'ApiError';
  readonly status: number | undefined;
  readonly errors: AnswerErrors | undefined;
  readonly response: ApiResponse | undefined;
  readonly passwordChangeRequired: boolean;
  readonly sessionReplaced: boolean;

  constructor(message: string, details: ApiErrorDetails = {}) {
    super(message);
    this.status = details.status;
    this.errors = details.errors;
    this.response = details.response;
    this.passwordChangeRequired = details.passwordChangeRequired ?? false;
    this.sessionReplaced = details.sessionReplaced ?? false;
  }
}
