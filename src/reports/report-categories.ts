/*
 * Maps each category of reports to its icon and derives both the type of the categories and the
 * list of chips from that one map, so a new entry reaches both.
 */
import {
  calculatorOutline,
  cartOutline,
  cubeOutline,
  documentTextOutline,
  receiptOutline,
  trendingUpOutline,
} from 'ionicons/icons';

/** The groups of the reports hub, in the order in which they stand there. */
export const reportCategoryIcons = {
  Purchase: cartOutline,
  Sales: trendingUpOutline,
  Store: cubeOutline,
  Accounting: calculatorOutline,
  'GST Reports': documentTextOutline,
  'TDS/TCS Reports': receiptOutline,
} as const;

export type ReportCategory = keyof typeof reportCategoryIcons;

export interface ReportCategoryChip {
  id: 'All' | ReportCategory;
  label: string;
  icon?: string;
}

/**
 * Object.entries types its keys as plain strings, hence the cast. "All" is no category and goes
 * without an icon.
 */
export const reportCategories: readonly ReportCategoryChip[] = [
  { id: 'All', label: 'All' },
  ...Object.entries(reportCategoryIcons).map(([category, icon]) => ({
    id: category as ReportCategory,
    label: category,
    icon,
  })),
];
