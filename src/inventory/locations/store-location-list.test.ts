/*
 * Checks how the row of a location words its place in the store, whether it has a parent or not.
 */
import { expect, test } from 'vitest';
import { rowsOf } from '@/shared/list/list-query';
import { storeLocationList } from './store-location-list';

test('a location names its parent, also one that comes after it or has gone', () => {
  // Rack A gives its parent as the text "1" while Godown has the number 1, so the two must match
  // across types.
  const locations = [
    { id: 3, location_name: 'Rack A', parent_id: '1' },
    { id: 1, location_name: 'Godown', parent_id: '0' },
    { id: 5, location_name: 'Shelf', parent_id: 4 },
  ];
  expect(rowsOf(locations, storeLocationList, 0)).toMatchObject([
    { subtitle: 'Sub-location of: Godown', badge: 'Sub', amount: 'Sub-Store', date: '' },
    { subtitle: 'Primary Location', badge: 'Main', amount: 'Primary' },
    { subtitle: 'Sub-location of: Parent #4' },
  ]);
});
