import { useState } from 'react';
import { NextPage } from './NextPage';

const step = 100;

/** Of a long list the first rows are drawn, and more as they are reached. `more` stands after them. */
export function useFirstRows<Row>(rows: readonly Row[]) {
  const [count, setCount] = useState(step);
  return {
    first: rows.slice(0, count),
    more: count < rows.length && (
      <NextPage
        load={async () => setCount(count + step)}
        loadingText="Loading more records..."
        warning="Rows already at hand:"
      />
    ),
  };
}
