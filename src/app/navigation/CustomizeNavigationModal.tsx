/*
 * Lets the user edit two lists, tabs and quick actions, in one sheet. Both are copied from storage
 * into state when the sheet opens, and every tap or drop replaces the list of the current section
 * in that copy; the rules of the section say how. Save writes both lists, whichever section is on
 * view, while closing without it leaves storage as it was.
 */
import { IonIcon } from '@ionic/react';
import { addCircle, closeCircle } from 'ionicons/icons';
import { useId, useState } from 'react';
import { FormSheet } from '@/shared/form/FormSheet';
import { ActionDock } from './ActionDock';
import { type Arrangement, actionRules, tabRules } from './arrangement';
import styles from './CustomizeNavigationModal.module.css';
import { navCatalogue } from './nav-catalogue';
import { loadBottomTabs, loadQuickActions, saveBottomTabs, saveQuickActions } from './nav-lists';
import { TabDock } from './TabDock';
import { useDragging } from './use-dragging';

/**
 * What differs between the sections: the rules for taps and drops, the modules on offer and the
 * dock in the footer. The order of the keys is the order of the radio buttons.
 */
const sections = {
  'bottom-tabs': {
    title: 'Bottom Tabs',
    hint: 'Drag or tap a slot below, then pick a module for the Bottom Bar',
    rules: tabRules,
    entries: navCatalogue,
    Dock: TabDock,
  },
  'quick-actions': {
    title: 'Quick Actions',
    hint: 'Tap any menu to add or remove. Tap or drag items below to rearrange.',
    rules: actionRules,
    entries: navCatalogue.filter(({ id }) => id !== 'home'),
    Dock: ActionDock,
  },
};

type Section = keyof typeof sections;

interface CustomizeNavigationModalProps {
  isOpen: boolean;
  onClose: () => void;
  initialSection?: Section;
}

/** Arranges the tabs and the quick actions of this device. Nothing is stored before Save. */
export function CustomizeNavigationModal({
  isOpen,
  onClose,
  initialSection = 'bottom-tabs',
}: CustomizeNavigationModalProps) {
  const name = useId();
  const [section, setSection] = useState<Section>(initialSection);
  // The function is passed, not called, so the lists are loaded once and not at each drawing.
  const [lists, setLists] = useState(storedLists);
  const [wasOpen, setWasOpen] = useState(isOpen);
  // Setting state while drawing makes React draw again at once; wasOpen must change here, or that
  // would never end. Opening loads the lists anew, so changes left unsaved last time are gone.
  if (wasOpen !== isOpen) {
    setWasOpen(isOpen);
    if (isOpen) {
      setSection(initialSection);
      setLists(storedLists());
    }
  }

  const list = lists[section];
  const { hint, rules, entries, Dock } = sections[section];
  // Builds on the lists of this drawing, so call it once per event: a second call would undo the
  // first.
  const change = (next: Arrangement) => setLists({ ...lists, [section]: next });
  const dragging = useDragging((dragged, place) => change(rules.drop(list, dragged, place)));

  const open = (next: Section) => {
    setSection(next);
    // Still the section being left: its selection is dropped, its ids stay.
    setLists({ ...lists, [section]: { ids: list.ids } });
  };
  const save = () => {
    saveBottomTabs(lists['bottom-tabs'].ids);
    saveQuickActions(lists['quick-actions'].ids);
    // Handed back, not called: closing is up to whoever calls save.
    return onClose;
  };

  return (
    <FormSheet
      isOpen={isOpen}
      title="Customize"
      onClose={onClose}
      onSave={save}
      losesNothing
      footer={<Dock list={list} change={change} dragging={dragging} />}
    >
      <div className={`nv-segment ${styles.sections}`} role="radiogroup" aria-label="List">
        {(Object.keys(sections) as Section[]).map((each) => (
          <label key={each}>
            <input
              type="radio"
              name={name}
              checked={each === section}
              // The sheet puts the focus into the first field that the tab key reaches.
              tabIndex={each === section ? 0 : -1}
              onChange={() => open(each)}
            />
            <span>{sections[each].title}</span>
          </label>
        ))}
      </div>
      <p className={styles.hint}>{hint}</p>
      <ul className={styles.grid} aria-label="Modules">
        {entries.map(({ id, label, outlineIcon }) => {
          const isChosen = list.ids.includes(id);
          return (
            <li key={id}>
              <button
                type="button"
                className={styles.entry}
                aria-pressed={isChosen}
                onClick={() => change(rules.tapEntry(list, id))}
                {...dragging.source({ type: 'grid', id })}
              >
                <IonIcon icon={outlineIcon} aria-hidden="true" />
                {label}
                {section === 'quick-actions' && (
                  <IonIcon
                    icon={isChosen ? closeCircle : addCircle}
                    className={styles.badge}
                    aria-hidden="true"
                  />
                )}
              </button>
            </li>
          );
        })}
      </ul>
    </FormSheet>
  );
}

function storedLists(): Record<Section, Arrangement> {
  // Only ids are kept, and no item starts out selected.
  return {
    'bottom-tabs': { ids: loadBottomTabs().map(({ id }) => id) },
    'quick-actions': { ids: loadQuickActions().map(({ id }) => id) },
  };
}
