/*
 * Shows the report cards that the user may open, grouped by category, and opens the one that is
 * pressed. The catalogue is first cut down by rights, then by the chosen category and the search
 * text, and the groups that remain are drawn as sections that fold. A press either navigates to
 * the report's own screen or puts the entry in state, which brings up the viewer over the list.
 * When the viewer closes, its filters are kept here and handed to the next one.
 */
import { IonContent, IonIcon, IonPage } from '@ionic/react';
import { chevronDown, chevronForward, closeCircle } from 'ionicons/icons';
import { useRef, useState } from 'react';
import { useNavigate } from 'react-router';
import { useApp } from '@/core/app-context';
import { dropSecondPress } from '@/shared/keys/second-press';
import { PageHeader } from '@/shared/page-header/PageHeader';
import { anywhere, useInvalidated } from '@/shared/remembered';
import { InsteadOfRows } from '@/shared/report/InsteadOfRows';
import { type ReportCategory, reportCategoryIcons } from '../report-categories';
import {
  type ChosenCategory,
  categoryChips,
  groupsOfCards,
  summaryOfGroups,
} from './catalogue-search';
import { HubReportViewer } from './HubReportViewer';
import type { HeldFilters } from './hub-filters';
import { hubOptions } from './hub-options';
import {
  type HubReportEntry,
  type ReportCatalogueEntry,
  reportCatalogue,
  reportHubRoutes,
} from './report-catalogue';
import styles from './reports-hub.module.css';

/** Every report in one place. Some run right here, the others have a screen. */
export default function ReportsHub() {
  const { hasPermission, canOpen } = useApp();
  const navigate = useNavigate();
  const [chosen, setChosen] = useState<ChosenCategory>('All');
  const [search, setSearch] = useState('');
  // Holds the closed categories, not the open ones, so the empty set at the start means that every
  // group is open.
  const [folded, setFolded] = useState<ReadonlySet<ReportCategory>>(new Set());
  const searchField = useRef<HTMLInputElement>(null);

  // The function itself is passed, so React calls it for the first render only and not again on
  // each one.
  const [options, setOptions] = useState(hubOptions);
  // The report in the viewer, or undefined while none is open. The viewer is keyed by the id of
  // this entry, so another report starts with fresh state.
  const [opened, setOpened] = useState<HubReportEntry>();
  // New options are taken up only while no report is open; an open viewer keeps the ones it was
  // given.
  useInvalidated(anywhere, () => {
    if (!opened) setOptions(hubOptions());
  });
  // Only the report closed last is remembered, together with its filters. It goes to whichever
  // viewer opens next, so the report is stored as well to show whose filters they are.
  const [held, setHeld] = useState<HeldFilters>();

  // Both checks have to pass, but each applies only where there is something to check: a card
  // without a route skips canOpen, and one without a key skips the read right. The chips count
  // from this list, so their numbers do not change with the search.
  const permitted = reportCatalogue.filter(({ id, permissionKey }) => {
    const route = reportHubRoutes[id];
    return (!route || canOpen(route)) && (!permissionKey || hasPermission(permissionKey, 'read'));
  });
  const groups = groupsOfCards(permitted, chosen, search);

  const openHubReport = (entry: ReportCatalogueEntry | HubReportEntry) => {
    dropSecondPress();
    // A route wins over an endpoint. Only an entry without a route reaches the second branch,
    // where the test for the field also narrows it to the type that setOpened takes.
    const route = reportHubRoutes[entry.id];
    if (route) navigate(route);
    else if ('endpoint' in entry) setOpened(entry);
  };
  const fold = (category: ReportCategory) => {
    // A new set is built because React compares state by identity and would not redraw after a
    // change inside the old one. With Sales folded, pressing Sales leaves it out, while pressing
    // Store gives both.
    const others = [...folded].filter((each) => each !== category);
    setFolded(new Set(folded.has(category) ? others : [...others, category]));
  };

  return (
    <IonPage>
      <PageHeader title="Report List" />
      <IonContent>
        <div className={styles.page}>
          <section className={styles.summary}>
            <h2>Reports</h2>
            <p role="status">{summaryOfGroups(groups)}</p>
            <search className={styles.search}>
              <input
                ref={searchField}
                type="text"
                className="nv-input"
                placeholder="Search reports"
                aria-label="Search reports"
                autoComplete="off"
                value={search}
                onChange={(event) => setSearch(event.currentTarget.value)}
              />
              {search && (
                <button
                  type="button"
                  aria-label="Clear search"
                  onClick={() => {
                    setSearch('');
                    // The clear button disappears as soon as the search is empty, and the focus
                    // would go with it, so it is moved back to the field.
                    searchField.current?.focus();
                  }}
                >
                  <IonIcon icon={closeCircle} aria-hidden="true" />
                </button>
              )}
            </search>
            {/* biome-ignore lint/a11y/useSemanticElements: a fieldset is for the fields of a form. */}
            <div role="group" aria-label="Categories" className={styles.chips}>
              {categoryChips(permitted).map(({ id, label, icon, count }) => (
                <button
                  key={id}
                  type="button"
                  className="nv-chip"
                  aria-pressed={id === chosen}
                  onClick={() => setChosen(id)}
                >
                  {icon && <IonIcon icon={icon} aria-hidden="true" />}
                  {label} <small>{count}</small>
                </button>
              ))}
            </div>
          </section>
          {groups.map(({ category, entries }) => {
            // Folding outlasts a search: a closed group that has matches stays closed, and its
            // heading still shows how many there are.
            const isOpen = !folded.has(category);
            const icon = reportCategoryIcons[category];
            return (
              <section key={category} aria-label={category} className={styles.group}>
                <h2>
                  <button
                    type="button"
                    className={styles.fold}
                    aria-expanded={isOpen}
                    onClick={() => fold(category)}
                  >
                    <IonIcon icon={icon} className={styles.icon} aria-hidden="true" />
                    {category} <small>{entries.length}</small>
                    <IonIcon
                      icon={isOpen ? chevronDown : chevronForward}
                      className={styles.arrow}
                      aria-hidden="true"
                    />
                  </button>
                </h2>
                {isOpen && (
                  <ul>
                    {entries.map((entry) => (
                      <li key={entry.id}>
                        <button
                          type="button"
                          className={styles.card}
                          onClick={() => openHubReport(entry)}
                        >
                          <IonIcon icon={icon} className={styles.icon} aria-hidden="true" />
                          <span>{entry.title}</span>
                          <IonIcon
                            icon={chevronForward}
                            className={styles.arrow}
                            aria-hidden="true"
                          />
                        </button>
                      </li>
                    ))}
                  </ul>
                )}
              </section>
            );
          })}
          {groups.length === 0 && (
            <InsteadOfRows heading="No reports found" text="Try adjusting your search query" />
          )}
        </div>
      </IonContent>
      {opened && (
        <HubReportViewer
          key={opened.id}
          entry={opened}
          options={options}
          held={held}
          onClose={(filters) => {
            // Here opened is still the report being closed, as the value belongs to this render;
            // both updates take effect together in the next one.
            setHeld({ report: opened, filters });
            setOpened(undefined);
          }}
        />
      )}
    </IonPage>
  );
}
