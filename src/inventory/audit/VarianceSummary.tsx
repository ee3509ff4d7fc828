/*
 * Shows the outcome of a preview: three tiles with the numbers of matched, excess and short lines,
 * the totals, and each line with its status. It computes nothing itself, but takes all of this
 * from the verification passed in. Booking is left to onPost, which is offered only where there is
 * a difference.
 */
import { useEffect, useRef } from 'react';
import { Badge, type BadgeTone } from '@/shared/Badge';
import { FormSection } from '@/shared/form/FormFields';
import { SaveButton } from '@/shared/form/SaveButton';
import type { Save } from '@/shared/form/save-guard';
import { FigureList } from '@/shared/report/FigureList';
import { FigureTiles } from '../FigureTiles';
import { GoodsRow } from '../GoodsRow';
import rows from '../GoodsRow.module.css';
import styles from './PhysicalAuditModal.module.css';
import type { PhysicalVerificationResult } from './stock-audit';

/**
 * Holds just the tones that differ from the fallback: a SHORTAGE, like any status not listed here,
 * is shown as danger. The lookup is by upper case, so "Matched" finds its tone too.
 */
const tones: Readonly<Record<string, BadgeTone>> = { MATCHED: 'success', EXCESS: 'primary' };

interface VarianceSummaryProps {
  verification: PhysicalVerificationResult;
  onPost: Save;
}

/** How a count differs from the books, and the way to make them equal. */
export function VarianceSummary({ verification, onPost }: VarianceSummaryProps) {
  const { matched, excess, shortage, totals, lines } = verification;
  // Marks the content so that the effect can find the section around it.
  const content = useRef<HTMLDivElement>(null);
  // On a phone, it comes beneath the button that asks for it.
  // biome-ignore lint/correctness/useExhaustiveDependencies: each answer is led to.
  useEffect(() => {
    // With "nearest" the page moves only as far as needed, and not at all if the section is
    // already in full view. The effect depends on the verification object, so a repeated preview
    // scrolls again even if its figures are equal.
    content.current?.closest('section')?.scrollIntoView({ block: 'nearest' });
  }, [verification]);
  // With 5 matched, 0 excess and 0 shortage there is nothing to book, and the button to post is
  // left out.
  return (
    <FormSection title="Variance Summary">
      <div ref={content} className={styles.stack}>
        <FigureTiles
          figures={[
            { label: 'Matched', value: String(matched), tone: 'success' },
            { label: 'Excess', value: String(excess), tone: 'primary' },
            { label: 'Shortage', value: String(shortage), tone: 'danger' },
          ]}
        />
        <FigureList figures={totals} />
        <ul className={rows.list}>
          {lines.map(({ name, status, system, physical, variance }, at) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: the same batch may have been counted twice.
            <li key={at}>
              <GoodsRow
                name={name}
                end={<Badge tone={tones[status.toUpperCase()] ?? 'danger'}>{status}</Badge>}
              >
                {`Sys: ${system} • Phys: ${physical} • Var: ${variance}`}
              </GoodsRow>
            </li>
          ))}
        </ul>
        {(excess > 0 || shortage > 0) && <SaveButton onSave={onPost}>Post Adjustment</SaveButton>}
      </div>
    </FormSection>
  );
}
