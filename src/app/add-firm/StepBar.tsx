/*
 * Draws the steps as buttons in an ordered list, while the parent holds the current step and moves
 * it through goTo. With current at 3, steps 1 and 2 are marked done and can be clicked; 3 and 4
 * are disabled.
 */
import type { Step } from './draft';
import styles from './StepBar.module.css';

const steps: readonly { step: Step; label: string }[] = [
  { step: 1, label: 'GSTIN' },
  { step: 2, label: 'Business' },
  { step: 3, label: 'Advanced' },
  { step: 4, label: 'Review' },
];

interface StepBarProps {
  current: Step;
  goTo: (step: Step) => void;
}

/** Shows the way, and leads back; forward, only the checks of each step let the user through. */
export function StepBar({ current, goTo }: StepBarProps) {
  return (
    <ol className={styles.bar} aria-label="Steps">
      {steps.map(({ step, label }) => (
        <li key={step} data-done={step < current || undefined}>
          <button
            type="button"
            aria-current={step === current ? 'step' : undefined}
            disabled={step >= current}
            onClick={() => goTo(step)}
          >
            <span>{step}</span>
            {label}
          </button>
        </li>
      ))}
    </ol>
  );
}
