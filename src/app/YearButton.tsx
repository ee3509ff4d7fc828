import { IonActionSheet } from '@ionic/react';
import { useState } from 'react';
import { yearChoiceText } from '@/core/financial-years';
import type { FinancialYearEntry, FinancialYearLabel } from '@/core/session';

interface YearButtonProps {
  firmName: string;
  years: readonly FinancialYearEntry[];
  year: FinancialYearLabel;
  onChoose: (year: FinancialYearLabel) => void;
  className?: string;
}

/** Shows a financial year and offers the others. It shows what it is told, never a mere choice. */
export function YearButton({ firmName, years, year, onChoose, className }: YearButtonProps) {
  const [isOpen, setOpen] = useState(false);
  return (
    <>
      <button
        type="button"
        className={className}
        aria-haspopup="dialog"
        title="Change the financial year"
        onClick={() => setOpen(true)}
      >
        FY: <strong>{year}</strong>
      </button>
      <IonActionSheet
        isOpen={isOpen}
        header={`${firmName} - Financial Year`}
        buttons={[
          ...years.map((entry) => ({
            text: yearChoiceText(entry),
            role: entry.financial_year === year ? 'selected' : '',
            handler: () => onChoose(entry.financial_year),
          })),
          { text: 'Cancel', role: 'cancel' },
        ]}
        onDidDismiss={() => setOpen(false)}
      />
    </>
  );
}
