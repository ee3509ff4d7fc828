/*
 * Offers a firm with empty books an ordered list of screens to begin with. The steps are fixed,
 * and those that the user may not open are filtered out at each render.
 */
import { useApp } from '@/core/app-context';
import { FigureCard } from './FigureCard';
import styles from './FirstSteps.module.css';
import { WideLink } from './WideLink';

/**
 * The order is that of the work: parties and products come before the invoice that needs them.
 * Each path serves as link, as question to canOpen and as React key, so no two steps may share
 * one.
 */
const steps = [
  {
    title: 'Firm Info',
    path: '/configuration/firm',
    use: 'Address, GSTIN and logo for your invoices',
  },
  {
    title: 'Ledger',
    path: '/accounts/ledger',
    use: 'Bank accounts, with their opening balances',
  },
  {
    title: 'Customer',
    path: '/accounts/customer',
    use: 'Whom you sell to, with what they owe already',
  },
  {
    title: 'Supplier',
    path: '/accounts/supplier',
    use: 'Whom you buy from, with what you owe them',
  },
  {
    title: 'Products',
    path: '/products/list',
    use: 'With prices and tax rates; opening stock is entered in the menu of a saved product',
  },
  {
    title: 'Sales Invoice',
    path: '/sales/invoice',
    use: 'With the first one, your figures appear here',
  },
];

/** In place of noughts, for a firm without a voucher. */
export function FirstSteps() {
  // Asked per step, so the numbers of the list close up when one is left out.
  const { canOpen } = useApp();
  return (
    <FigureCard title="First steps">
      <ol className={styles.steps}>
        {steps
          .filter(({ path }) => canOpen(path))
          .map(({ title, path, use }) => (
            <li key={path}>
              <strong>
                <WideLink to={path}>{title}</WideLink>
              </strong>
              <span>{use}</span>
            </li>
          ))}
      </ol>
    </FigureCard>
  );
}
