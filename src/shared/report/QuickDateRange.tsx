import { type KeyboardEvent, useEffect, useRef, useState } from 'react';
import { useApp } from '@/core/app-context';
import { fyBounds } from '@/core/financial-years';
import { datePresets, getQuickDateRange, presetForRange } from './periods';
import styles from './QuickDateRange.module.css';

interface QuickDateRangeProps {
  fromDate: string;
  toDate: string;
  onRangeChange: (fromDate: string, toDate: string) => void;
  className?: string;
}

/** A period in one tap. The dates stay with the screen; this only knows whether they are typed. */
export function QuickDateRange({
  fromDate,
  toDate,
  onRangeChange,
  className = '',
}: QuickDateRangeProps) {
  const { firms, firmId, financialYear } = useApp().session;
  const year = fyBounds(firms, firmId, financialYear);
  const period = `${fromDate} ${toDate}`;
  const [typedPeriod, setTypedPeriod] = useState<string>();
  if (typedPeriod !== undefined && typedPeriod !== period) setTypedPeriod(undefined);
  const marked = typedPeriod === period ? 'custom' : presetForRange(fromDate, toDate, year);

  const strip = useRef<HTMLDivElement>(null);
  useEffect(() => {
    const chips = strip.current;
    const chip = chips?.querySelector<HTMLElement>(`[data-preset="${marked}"]`);
    if (!chips || !chip) return;
    // Also when the strip gets its width, which it has not while the page is being put together.
    const width = new ResizeObserver(() => {
      // Of all that scrolls here only the strip may move.
      chips.scrollLeft = chip.offsetLeft - (chips.clientWidth - chip.offsetWidth) / 2;
    });
    width.observe(chips);
    return () => width.disconnect();
  }, [marked]);

  const choose = (key: string) => {
    setTypedPeriod(key === 'custom' ? period : undefined);
    const range = getQuickDateRange(key, year);
    if (range) onRangeChange(range.fromDate, range.toDate);
  };

  return (
    <div
      ref={strip}
      role="listbox"
      aria-label="Quick Date Range"
      className={`${styles.strip} ${className}`}
      onKeyDown={moveAlong}
    >
      {datePresets.map(({ key, label }) => (
        <button
          key={key}
          type="button"
          role="option"
          className="nv-chip"
          data-preset={key}
          aria-selected={key === marked}
          tabIndex={key === marked ? 0 : -1}
          onClick={() => choose(key)}
        >
          {label}
        </button>
      ))}
    </div>
  );
}

/** The strip is one stop of the tab key; the arrows go from chip to chip. */
function moveAlong({ key, target }: KeyboardEvent<HTMLElement>) {
  const chip = target as HTMLElement;
  const next = { ArrowLeft: chip.previousElementSibling, ArrowRight: chip.nextElementSibling }[key];
  (next as HTMLElement | null | undefined)?.focus();
}
