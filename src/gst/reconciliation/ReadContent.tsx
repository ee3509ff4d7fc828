import type { ReactNode } from 'react';
import { apiErrorText } from '@/core/failure-text';
import { FailedRead, NotRefreshed } from '@/shared/FailedRead';
import { ReportSkeleton } from '@/shared/report/ReportSkeleton';

interface ReadContentProps<T> {
  data: T | undefined;
  isLoading: boolean;
  error: Error | null;
  again: () => void;
  /** Set while the data are old. */
  renew?: (() => void) | undefined;
  /** What could not be read, as a sentence. */
  failed: string;
  children: (data: T) => ReactNode;
}

/** What was read, or why it is not there. Nothing stands in for figures that the user has asked for. */
export function ReadContent<T>({
  data,
  isLoading,
  error,
  again,
  renew,
  failed,
  children,
}: ReadContentProps<T>) {
  if (isLoading) return <ReportSkeleton />;
  if (error) {
    return (
      <FailedRead error={error} again={again}>
        {failureOf(error, failed)}
      </FailedRead>
    );
  }
  return (
    <>
      {renew && <NotRefreshed again={renew} />}
      {data !== undefined && children(data)}
    </>
  );
}

/** What could not be read, and why, if anybody knows. */
export function failureOf(error: Error, failed: string): string {
  return `${failed} ${apiErrorText(error, '')}`.trim();
}
