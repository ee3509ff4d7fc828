/*
 * A button showing the current financial year that opens an action sheet with the years to choose
 * from. Choosing only calls onChoose; the label is drawn from the year prop, so it changes once
 * the parent passes another year.
 */
import { yearChoiceText } from '@/core/financial-years';
import type { FinancialYearEntry, FinancialYearLabel } from '@/core/session';
import { openActionSheet } from '@/shared/action-sheet';

interface YearButtonProps {
  firmName: string;
  years: readonly FinancialYearEntry[];
  year: FinancialYearLabel;
  onChoose: (year: FinancialYearLabel) => void;
  className?: string;
}

/** Shows a financial year and offers the others. It shows what it is told, never a mere choice. */
export function YearButton({ firmName, years, year, onChoose, className }: YearButtonProps) {
  const offer = () =>
    openActionSheet(
      `${firmName} - Financial Year`,
      years.map((entry) => ({
        text: yearChoiceText(entry),
        role: entry.financial_year === year ? 'selected' : '',
        // Picking the year already shown calls onChoose as well; nothing here filters it out.
        handler: () => onChoose(entry.financial_year),
      })),
    );
  return (
    <button
      type="button"
      className={className}
      aria-haspopup="dialog"
      title="Change the financial year"
      onClick={() => void offer()}
    >
      FY: <strong>{year}</strong>
    </button>
  );
}
