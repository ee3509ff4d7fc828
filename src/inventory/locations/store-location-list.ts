/*
 * Describes the list of store locations and makes the screen from it. A location holds only the id
 * of its parent, so each row is worked out with the loaded locations at hand, in which the name is
 * looked up. The same description brings the form for adding and changing, and the finished screen
 * is the default export.
 */
import { textOf } from '@/core/answers';
import { formatDate } from '@/core/dates';
import { blankIfZeroId } from '@/core/lookups/form-values';
import type { Location } from '@/core/lookups/locations';
import { findById } from '@/core/record-id';
import { listScreen } from '@/shared/list/ListScreen';
import type { ListDescription } from '@/shared/list/list-description';
import { StoreLocationForm } from './store-location-form';

/** A place where the firm keeps stock, alone or within another one. */
export interface StoreLocation extends Location {
  created_at?: string | null;
}

export const storeLocationList: ListDescription<StoreLocation> = {
  title: 'Store Locations',
  moduleCode: 'location',
  noun: 'location',
  noticeDuration: 1800,
  texts: {
    deleteQuestion: ({ location_name }) =>
      `Are you sure you want to delete location "${location_name}"?`,
    loadFailed: 'Failed to load store locations:',
  },
  searchPlaceholder: 'Search store locations...',
  path: 'stock-journal/locations',
  otherPath: 'locations',
  pageSizeParam: null,
  permission: 'locationMaster',
  row({ location_name, parent_id, created_at }, _, locations) {
    const name = textOf(location_name);
    // Decides all the wording below: a parent of "0" or none makes a primary location, a parent of
    // 4 a sub-location.
    const isSub = blankIfZeroId(parent_id) !== '';
    // If the parent is not among the locations, or has no name, its id stands in: 4 gives "Parent
    // #4".
    const parent = isSub
      ? textOf(findById(locations, parent_id)?.location_name) || `Parent #${parent_id}`
      : 'Primary';
    return {
      title: name,
      subtitle: isSub ? `Sub-location of: ${parent}` : 'Primary Location',
      amount: isSub ? 'Sub-Store' : 'Primary',
      date: formatDate(created_at, ''),
      badge: isSub ? 'Sub' : 'Main',
      badgeColor: isSub ? 'medium' : 'primary',
      details: [
        { label: 'Location Name', value: name || '-' },
        { label: 'Parent Location', value: parent },
        { label: 'Location Type', value: isSub ? 'Sub-Location' : 'Primary Store' },
      ],
    };
  },
  canDelete: () => true,
  form: StoreLocationForm,
};

const StoreLocationList = listScreen(storeLocationList);
export default StoreLocationList;
