/*
 * Finds the icon of a permission group by its exact name, upper and lower case included. A name
 * that is not in the table gets the document icon, so a new group can be drawn without an entry
 * here.
 */
import {
  barChartOutline,
  calculatorOutline,
  cartOutline,
  cubeOutline,
  documentTextOutline,
  globeOutline,
  peopleOutline,
  pricetagOutline,
  receiptOutline,
  settingsOutline,
  shieldCheckmarkOutline,
  storefrontOutline,
} from 'ionicons/icons';

const icons: Readonly<Record<string, string>> = {
  Accounts: peopleOutline,
  Products: cubeOutline,
  Purchase: cartOutline,
  Sales: pricetagOutline,
  Store: storefrontOutline,
  Accounting: calculatorOutline,
  Export: globeOutline,
  Configuration: settingsOutline,
  'User Master': shieldCheckmarkOutline,
  'Tax Reports': receiptOutline,
  'TDS/TCS Reports': barChartOutline,
};

export function permissionGroupIcon(group: string): string {
  return icons[group] ?? documentTextOutline;
}
