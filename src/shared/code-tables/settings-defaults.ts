/** What the settings forms show before the service has answered. */

export const firmSettingsDefaults = {
  qty_decimal: '2',
  amount_decimal: '2',
  percentage_decimal: '2',
  sales_apply_round: '1',
  purchase_apply_round: '1',
  closing_stock_type: 'FIFO',
  due_payment_type: 'AUTO',
  expiry_wise_stock: '0',
  books_locked_upto: '',
  fefo_mode: 'OFF',
  party_option_fields: [] as readonly string[],
  item_option_fields: [] as readonly string[],
};

/**
 * Holds no password, only whether there is one, which starts as false.
 */
export const einvoiceCredentialDefaults = {
  gstin: '',
  user_name: '',
  user_code: '',
  gst_user_name: '',
  has_password: false,
  sandbox: false,
  platform_ready: true,
};

/**
 * The types differ from field to field: the port is text, use_own_smtp is a number and the other
 * flags are booleans, so strict comparisons must follow each. The names in braces in doc_subject
 * are plain text here.
 */
export const smtpDefaults = {
  use_own_smtp: 0,
  smtp_host: '',
  smtp_port: '587',
  smtp_encryption: 'tls',
  smtp_username: '',
  smtp_password: '',
  has_password: false,
  from_email: '',
  from_name: '',
  reply_to: '',
  default_cc: '',
  doc_subject: '{voucher_name} {voucher_no} from {firm_name}',
  doc_body: '',
  platform_ready: true,
};
