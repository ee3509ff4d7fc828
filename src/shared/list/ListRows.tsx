/*
 * Draws the scrolling body around rows that the caller has rendered, and chooses what is said when
 * there are none: a spinner, the empty text, a failed read, or how far a search has come. A
 * failure after some rows were read only adds a notice above them, while one before any row takes
 * the place of the empty text. Further pages are asked for through NextPage at the end.
 */
import { IonContent, IonIcon, IonRefresher, IonRefresherContent, IonSpinner } from '@ionic/react';
import { documentOutline } from 'ionicons/icons';
import type { ReactNode } from 'react';
import { FailedRead, NotRefreshed } from '../FailedRead';
import { NextPage } from '../NextPage';
import styles from './ListRows.module.css';
import type { ListLayoutProps } from './TransactionList';

interface ListRowsProps
  extends Pick<
    ListLayoutProps<never>,
    | 'isLoading'
    | 'error'
    | 'onRefresh'
    | 'onRenew'
    | 'onLoadMore'
    | 'hasMore'
    | 'totalCount'
    | 'searched'
    | 'isSearching'
    | 'isSearchLong'
    | 'emptyText'
  > {
  /**
   * What has been read so far, whereas isEmpty tells whether any row is left to show; a search can
   * leave none of many.
   */
  items: readonly unknown[];
  isEmpty: boolean;
  children: ReactNode;
}

/** The scrolling part of a list: pull to refresh, the rows, what there is to say without any. */
export function ListRows({
  isEmpty,
  items,
  isLoading = false,
  error,
  onRefresh,
  onRenew,
  onLoadMore,
  hasMore = false,
  totalCount = 0,
  searched,
  isSearching,
  isSearchLong,
  emptyText = 'No records found',
  children,
}: ListRowsProps) {
  // With 50 of 120 records read and more to come, a search without a match says "Searched 50 of
  // 120 records", not that nothing was found. Once hasMore is false, the empty text may appear.
  const isSearchedInPart = isSearching && hasMore && totalCount > items.length;
  return (
    <>
      {error && items.length > 0 && <NotRefreshed error={error} again={() => void onRenew?.()} />}
      <IonContent className={styles.content}>
        {onRefresh && (
          <IonRefresher
            slot="fixed"
            onIonRefresh={async ({ detail }) => {
              try {
                await onRefresh();
              } finally {
                // Ionic keeps the refresher open until it is told to complete, so this must run
                // after a failed refresh too.
                detail.complete();
              }
            }}
          >
            <IonRefresherContent />
          </IonRefresher>
        )}
        {children}
        {error && items.length === 0 && (
          <FailedRead error={error} again={() => void onRefresh?.()}>
            The records could not be read.
          </FailedRead>
        )}
        {isEmpty && !isSearchedInPart && !error && (
          <div className={styles.empty} role="status">
            {isLoading ? (
              <IonSpinner name="circular" aria-label="Loading records" />
            ) : (
              <>
                <IonIcon icon={documentOutline} aria-hidden="true" />
                {emptyText}
              </>
            )}
          </div>
        )}
        {isSearchedInPart && (
          <p className={styles.searched}>
            Searched {items.length} of {totalCount} records
          </p>
        )}
        {hasMore && onLoadMore && !isLoading && (
          <NextPage
            // Another text begins anew: it may have enough rows, or be worth another try.
            key={searched}
            load={() => onLoadMore(isSearching)}
            loadingText="Loading more records..."
            warning="Infinite scroll error:"
            waits={isSearchLong}
          />
        )}
      </IonContent>
    </>
  );
}
