import type { CodeOption, Labels } from './options';

export const roleOptions: readonly CodeOption[] = [
  { value: '-1', label: 'Super Admin' },
  { value: '1', label: 'Admin' },
  { value: '2', label: 'Accountant' },
  { value: '3', label: 'Sales Manager' },
  { value: '4', label: 'Purchase Manager' },
  { value: '5', label: 'Employee' },
];

export const roleLabels: Labels = Object.fromEntries(
  roleOptions.map(({ value, label }) => [value, label]),
);

export function roleLabel(role: number | string): string {
  return roleLabels[role] ?? `Role ${role}`;
}

/** The rights of these screens include approving; no other screen has the action. */
export const approvableKeys: ReadonlySet<string> = new Set([
  'purchaseEnquiry',
  'purchaseQuotation',
  'purchaseOrder',
  'salesEnquiry',
  'salesQuotation',
  'salesOrder',
]);

/** At least six characters, with a letter and a digit among them. */
export const passwordRule = /^(?=.*[A-Za-z])(?=.*[0-9]).{6,}$/;
