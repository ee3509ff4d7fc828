/** A list of screens being arranged, before anything is stored. */
export interface Arrangement {
  ids: readonly string[];
  /** The place that the next step is about. */
  selected?: number;
}

/** Carried from the catalogue, or from a place of the list itself. */
export type Dragged = { type: 'grid'; id: string } | { type: 'dock'; slotIndex: number };

/** What taps and drops do to a list. */
export interface ArrangementRules {
  tapPlace(list: Arrangement, place: number): Arrangement;
  tapEntry(list: Arrangement, id: string): Arrangement;
  /** Without a place, the entry fell beside the others. */
  drop(list: Arrangement, dragged: Dragged, place?: number): Arrangement;
}

/** Tabs: as many places as before, each held by some screen. */
export const tabRules: ArrangementRules = {
  tapPlace: ({ ids, selected }, place) => ({
    ids,
    selected: selected === place ? undefined : place,
  }),
  tapEntry({ ids, selected }, id) {
    if (selected !== undefined) return { ids: put(ids, id, selected) };
    const place = ids.indexOf(id);
    if (place >= 0) return { ids, selected: place };
    return { ids: put(ids, id, Math.min(1, ids.length - 1)) };
  },
  drop({ ids }, dragged, place) {
    const id = idOf(ids, dragged);
    return { ids: id === undefined || place === undefined ? ids : put(ids, id, place) };
  },
};

/** Quick actions: as many as people like, in any order. */
export const actionRules: ArrangementRules = {
  tapPlace({ ids, selected }, place) {
    if (selected === undefined) return { ids, selected: place };
    if (selected === place) return { ids };
    return { ids: move(ids, selected, place), selected: place };
  },
  tapEntry(list, id) {
    const place = list.ids.indexOf(id);
    return place >= 0 ? removeAction(list, place) : { ...list, ids: [...list.ids, id] };
  },
  drop({ ids }, dragged, place) {
    const id = idOf(ids, dragged);
    if (id === undefined) return { ids };
    const from = ids.indexOf(id);
    // Dropped beside the others, a screen that is among them stays where it is.
    if (place === undefined && dragged.type === 'grid' && from >= 0) return { ids };
    const others = ids.filter((each) => each !== id);
    return { ids: others.toSpliced(place ?? others.length, 0, id) };
  },
};

export function removeAction({ ids, selected }: Arrangement, place: number): Arrangement {
  const rest = { ids: ids.toSpliced(place, 1) };
  if (selected === undefined || selected === place) return rest;
  return { ...rest, selected: selected > place ? selected - 1 : selected };
}

/** Moves the selected action by one place; at either end it stays. */
export function shiftAction(list: Arrangement, step: 1 | -1): Arrangement {
  const { ids, selected } = list;
  const place = (selected ?? 0) + step;
  if (selected === undefined || place < 0 || place >= ids.length) return list;
  return { ids: move(ids, selected, place), selected: place };
}

function idOf(ids: readonly string[], dragged: Dragged): string | undefined {
  return dragged.type === 'grid' ? dragged.id : ids[dragged.slotIndex];
}

/** Gives a screen a place; one that has a place already changes places with who is there. */
function put(ids: readonly string[], id: string, place: number): string[] {
  const displaced = ids[place] ?? id;
  return ids.map((each, at) => (at === place ? id : each === id ? displaced : each));
}

function move(ids: readonly string[], from: number, to: number): string[] {
  return ids.toSpliced(from, 1).toSpliced(to, 0, ...ids.slice(from, from + 1));
}
