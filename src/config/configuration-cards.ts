/*
 * Holds the entries that the configuration hub draws as rows, in the order in which they stand
 * here. The hub filters and sorts nothing itself: it hands each entry to a `LinkRow`, so moving an
 * entry in the array moves its row on the screen.
 */
import {
  barcodeOutline,
  businessOutline,
  busOutline,
  calculatorOutline,
  documentTextOutline,
  gitNetworkOutline,
  listOutline,
  mapOutline,
  pricetagsOutline,
  printOutline,
  scaleOutline,
  settingsOutline,
  walletOutline,
} from 'ionicons/icons';

/**
 * One row of the hub. All four members are required, so an entry lacking one does not compile.
 */
export interface ConfigurationCard {
  title: string;
  /**
   * The icon's data as imported from ionicons, not its name; a new entry also needs its icon in
   * the import above.
   */
  icon: string;
  /**
   * Becomes the `hint` of the row.
   */
  desc: string;
  /**
   * Serves as the React key of the row as well as its target, so no two entries may share one. An
   * entry here only draws the row and defines no route.
   */
  path: string;
}

/** The entries of the configuration hub. */
export const configurationCards: readonly ConfigurationCard[] = [
  {
    title: 'Firm Info',
    icon: businessOutline,
    desc: 'Company profile, GSTIN, and bank accounts',
    path: '/configuration/firm',
  },
  {
    title: 'Sales Zone',
    icon: mapOutline,
    desc: 'Territories, regions and sales territories',
    path: '/configuration/zones',
  },
  {
    title: 'Terms',
    icon: documentTextOutline,
    desc: 'Payment and delivery terms conditions',
    path: '/configuration/terms',
  },
  {
    title: 'Unit Master',
    icon: scaleOutline,
    desc: 'UOM: Pcs, Kg, Box, Meter, Tonne',
    path: '/configuration/units',
  },
  {
    title: 'Group Master',
    icon: gitNetworkOutline,
    desc: 'Account & item hierarchy groups',
    path: '/configuration/groups',
  },
  {
    title: 'Transport Master',
    icon: busOutline,
    desc: 'Carriers, transport IDs & vehicle details',
    path: '/configuration/transports',
  },
  {
    title: 'HSN Master',
    icon: barcodeOutline,
    desc: 'HSN / SAC tax classification table',
    path: '/configuration/hsn',
  },
  {
    title: 'Voucher Series',
    icon: listOutline,
    desc: 'Prefix, numbering, and auto-series settings',
    path: '/configuration/voucher-series',
  },
  {
    title: 'Tax Master',
    icon: calculatorOutline,
    desc: 'CGST, SGST, IGST, TDS rates',
    path: '/configuration/taxes',
  },
  {
    title: 'Expense Master',
    icon: walletOutline,
    desc: 'Direct and indirect expense categories',
    path: '/configuration/expenses',
  },
  {
    title: 'Tax Class',
    icon: pricetagsOutline,
    desc: 'Tax groupings and exemption criteria',
    path: '/configuration/tax-classes',
  },
  {
    title: 'Print Formats',
    icon: printOutline,
    desc: 'Custom invoice and voucher print layouts',
    path: '/configuration/print-formats',
  },
  {
    title: 'Settings',
    icon: settingsOutline,
    desc: 'General system preferences',
    path: '/configuration/settings',
  },
];
