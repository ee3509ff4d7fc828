/*
 * Lists the firms that the user may open, with search, refresh, a year for each firm and a way to
 * add a new one. The list itself lives in the session; useFirmList only asks for it to be loaded
 * and tells whether that is going on. Search text and picked years are local to the screen and are
 * lost when it goes. Opening a card and adding a firm both end in the open function of useOpening,
 * which hands over to the firm switch and lets one opening run at a time.
 */
import {
  IonContent,
  IonHeader,
  IonIcon,
  IonPage,
  IonRefresher,
  IonRefresherContent,
  IonSpinner,
} from '@ionic/react';
import {
  add,
  arrowBack,
  businessOutline,
  closeCircle,
  logOutOutline,
  refreshOutline,
  searchOutline,
} from 'ionicons/icons';
import { useCallback, useEffect, useState } from 'react';
import { useNavigate } from 'react-router';
import { useApp } from '@/core/app-context';
import type { JsonRecord } from '@/core/json';
import type { FinancialYearLabel, FirmEntry } from '@/core/session';
import { IconButton } from '@/shared/IconButton';
import { useScreenName } from '@/shared/page-header/ScreenName';
import { useSignOut } from '@/shared/sign-out';
import { AddFirmWizard } from './add-firm/AddFirmWizard';
import { FirmCard } from './FirmCard';
import styles from './FirmPickerScreen.module.css';
import { addedFirm, findFirms, yearOfFirm, yearsOfFirm } from './firm-choice';
import { useFirmSwitch } from './use-firm-switch';

/** Where the user says whose books to open, and in which year. */
export default function FirmPickerScreen() {
  const { session, firmsFailed } = useApp();
  const { isLoading, reload } = useFirmList();
  const { openingId, open, openAdded } = useOpening();
  const [isAdding, setAdding] = useState(false);
  // Undefined means that the search field is closed, an empty string that it is open with nothing
  // typed.
  const [search, setSearch] = useState<string>();
  // Years by firm id, noted only once the user has picked one. A missing entry therefore means
  // that the year still follows yearOfFirm.
  const [pickedYears, setPickedYears] = useState<Record<number, FinancialYearLabel>>({});
  const firms = findFirms(session.firms, search ?? '');
  // Looks at the whole list, not at the search result: five firms of which none matches leave this
  // false. It also places the Add Firm button, which stands in the empty section when there are no
  // firms and nothing is loading, and floats over the page otherwise, so that the two never show
  // together.
  const hasNone = session.firms.length === 0;
  useScreenName('Firm List');

  return (
    <IonPage>
      <PickerBar
        search={search}
        setSearch={setSearch}
        isLoading={isLoading}
        onRefresh={() => void reload()}
      />
      <IonContent>
        <IonRefresher
          slot="fixed"
          onIonRefresh={(event) => void reload().then(() => event.detail.complete())}
        >
          <IonRefresherContent />
        </IonRefresher>
        <div className={styles.page}>
          <section className={styles.welcome}>
            <span>Norvane Workspace</span>
            <h1>Welcome, {session.userName || 'User'}</h1>
            <p>Select a business entity to open your accounting dashboard.</p>
          </section>
          <h2 className={styles.count}>
            Accessible Firms ({firms.length})
            {isLoading && (
              <span>
                <IonSpinner name="circular" aria-hidden="true" /> Updating...
              </span>
            )}
          </h2>
          {firms.map((firm) => {
            const picked = pickedYears[firm.id];
            // With a year picked for firm 7 and none for firm 8, card 7 shows the pick and card 8
            // the year from yearOfFirm. On opening, the switch is also told which of the two cases
            // it was.
            const year = picked ?? yearOfFirm(firm, session);
            return (
              <FirmCard
                key={firm.id}
                firm={firm}
                isActive={firm.id === session.firmId}
                isOpening={firm.id === openingId}
                year={year}
                years={yearsOfFirm(firm, session)}
                onChooseYear={(chosen) => setPickedYears({ ...pickedYears, [firm.id]: chosen })}
                onOpen={() => void open(firm, year, picked !== undefined)}
              />
            );
          })}
          {hasNone && isLoading && (
            <p className={styles.none} aria-busy="true">
              <IonSpinner name="circular" aria-hidden="true" />
              Loading accessible firms...
            </p>
          )}
          {firms.length === 0 && !(hasNone && isLoading) && (
            <section className={styles.none}>
              <IonIcon icon={businessOutline} aria-hidden="true" />
              <h2>No Firms Found</h2>
              <p>{reasonForNone(search, firmsFailed && hasNone)}</p>
              <div className={styles.ways}>
                <button type="button" className="nv-button" onClick={() => void reload()}>
                  Reload Firms
                </button>
                {hasNone && (
                  <button
                    type="button"
                    className="nv-button nv-primary"
                    onClick={() => setAdding(true)}
                  >
                    <IonIcon icon={add} aria-hidden="true" />
                    Add Firm
                  </button>
                )}
              </div>
            </section>
          )}
        </div>
        {(!hasNone || isLoading) && (
          <button
            slot="fixed"
            type="button"
            className="nv-button nv-primary nv-add"
            title="Add Firm"
            aria-label="Add Firm"
            onClick={() => setAdding(true)}
          >
            <IonIcon icon={add} aria-hidden="true" />
          </button>
        )}
      </IonContent>
      <AddFirmWizard
        isOpen={isAdding}
        onDismiss={() => setAdding(false)}
        onSuccess={(id, record) => void openAdded(id, record)}
      />
    </IonPage>
  );
}

/**
 * The order matters. A failed load is named before a search without matches, as there was nothing
 * to search in. The caller reports a failure only while the list is empty, so a failed refresh
 * over firms that are already listed still gives the search message.
 */
function reasonForNone(search: string | undefined, hasFailed: boolean): string {
  if (hasFailed) return 'Failed to load your firms.';
  // Spaces alone do not count as a search, so "  " falls through to the last message.
  if (search?.trim()) return 'No firm matched your search criteria.';
  return 'No accessible business entities found for this account.';
}

interface PickerBarProps {
  /** Undefined while the search field is closed. */
  search: string | undefined;
  /**
   * Pass undefined to close the field, which also drops the filter, and an empty string to clear
   * the text but keep the field open.
   */
  setSearch: (search: string | undefined) => void;
  isLoading: boolean;
  onRefresh: () => void;
}

function PickerBar({ search, setSearch, isLoading, onRefresh }: PickerBarProps) {
  // A firmId of 0 stands for no open firm. The way back to the dashboard is then left out, since
  // GuardedRoute would send the user to the picker again.
  const { session } = useApp();
  const navigate = useNavigate();
  const signOut = useSignOut();
  const isSearching = search !== undefined;
  return (
    <IonHeader>
      <div className="nv-title-bar">
        {session.firmId > 0 && (
          <IconButton
            icon={arrowBack}
            label="Back to Dashboard"
            onClick={() => navigate('/dashboard')}
          />
        )}
        <IconButton
          icon={searchOutline}
          label="Search Firms"
          className={styles.atEnd}
          title="Search"
          aria-pressed={isSearching}
          onClick={() => setSearch(isSearching ? undefined : '')}
        />
        <IconButton
          icon={refreshOutline}
          label="Refresh Firms"
          title="Refresh"
          disabled={isLoading}
          onClick={onRefresh}
        />
        <IconButton
          icon={logOutOutline}
          label="Log Out"
          onClick={() => {
            void signOut({
              title: 'Log Out',
              message: 'Are you sure you want to log out of Norvane?',
            });
          }}
        />
      </div>
      {isSearching && (
        <search className={styles.search}>
          <input
            // biome-ignore lint/a11y/noAutofocus: the user has just asked for this field.
            autoFocus
            className="nv-input"
            placeholder="Search firm by name, code, or GSTIN..."
            aria-label="Search firm by name, code, or GSTIN"
            value={search}
            onChange={(event) => setSearch(event.currentTarget.value)}
          />
          {search && (
            <IconButton icon={closeCircle} label="Clear Search" onClick={() => setSearch('')} />
          )}
        </search>
      )}
    </IonHeader>
  );
}

/** The list is read anew whenever the screen opens, and for each user. */
function useFirmList() {
  const { session, loadFirms, firmsChecked } = useApp();
  // Matters for the first drawing only, as the effect below sets it to true right after. Without
  // it, a list that was never checked would show "No Firms Found" for a moment.
  const [isLoading, setLoading] = useState(!firmsChecked);
  // Keeps its identity as long as loadFirms does. The effect depends on it, so a function made
  // anew at each drawing would load the list again and again.
  const reload = useCallback(async () => {
    setLoading(true);
    await loadFirms();
    setLoading(false);
  }, [loadFirms]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another user has other firms.
  useEffect(() => void reload(), [reload, session.userId]);
  return { isLoading, reload };
}

/** One firm is opened at a time; only a refusal gives the screen back. */
function useOpening() {
  const { session, loadFirms } = useApp();
  const switchTo = useFirmSwitch();
  const [openingId, setOpeningId] = useState<number>();
  const open = async (firm: FirmEntry, year: FinancialYearLabel, isYearChosen: boolean) => {
    // Taps on this or another card do nothing while a switch is under way.
    if (openingId !== undefined) return;
    setOpeningId(firm.id);
    // Waits for the switch to end, so the spinner stays on the card for the whole time.
    await switchTo({
      firmId: firm.id,
      year,
      targetPath: '/dashboard',
      firmName: firm.firm_name,
      isYearChosen,
      failureText: 'Failed to switch firm.',
    });
    // Needed when the switch was refused: the screen is still there, and without this every later
    // tap would be ignored.
    setOpeningId(undefined);
  };
  /** A firm that has just been added opens by itself. */
  const openAdded = async (id?: number, record?: JsonRecord) => {
    // session.firms is the list from before the load, because this function keeps the session of
    // the drawing it was made in. addedFirm thus gets the old list and the fresh one side by side,
    // along with the id and record from the wizard, either of which may be missing.
    const firm = addedFirm(session.firms, await loadFirms(), id, record);
    // When no firm is found, nothing opens and the user stays on the refreshed list. Otherwise the
    // year from yearOfFirm is passed on as a chosen one.
    if (firm) await open(firm, yearOfFirm(firm, session), true);
  };
  return { openingId, open, openAdded };
}
