export interface PaperSize {
  value: string;
  label: string;
  /** In millimetres. A custom size has none: the user's own figures stay. */
  width?: number;
  height?: number;
}

export const paperSizes: readonly PaperSize[] = [
  { value: 'A4', label: 'A4', width: 210, height: 297 },
  // Not the measures of the sheet: the stored formats of this name carry these.
  { value: 'A5', label: 'A5', width: 297, height: 210 },
  { value: 'C', label: 'Custom' },
];
