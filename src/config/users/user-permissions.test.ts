/*
 * Checks how an answer becomes pages and rights, and how those rights are toggled, given to a
 * group, compared and copied. Most tests start from one shared template, read from an empty list,
 * and rely on the functions returning new objects instead of changing it.
 */
import { expect, test } from 'vitest';
import { permissionTemplate } from '@/core/permission-template';
import {
  changedScreens,
  copiedRights,
  groupsOf,
  type Page,
  pagesOfTab,
  readUserPermissions,
  type UserPermissions,
  withAllToggled,
  withGroupAccess,
  withToggled,
} from './user-permissions';

function read(answer: unknown): UserPermissions {
  const permissions = readUserPermissions(answer);
  if (!permissions) throw new Error('The answer tells no permissions.');
  return permissions;
}

/**
 * An empty list stores nothing, so the pages come from permissionTemplate and isStored is false.
 */
const template = read([]);

function pageOf(key: string): Page {
  const page = template.pages.find((each) => each.key === key);
  if (!page) throw new Error(`No page ${key}.`);
  return page;
}

test('an answer with rows counts as it is, one without them shows every page, and no answer nothing', () => {
  const screens = [
    { key: 'grn', name: 'GRN', menu_name: '', read: '1', write: true, modify: 0, approve: 2 },
    { key: 'x', name: 'Own', menu_name: 'Mine', is_report: 1 },
  ];
  const own = read({ emp_name: 'Asha', screens });
  expect(own).toMatchObject({ userName: 'Asha', isStored: true });
  expect(own.pages.map(({ group }) => group)).toEqual(['Other', 'Mine']);
  // '1' and true count as given. The 2 does not, and remove, which the row lacks, becomes 0 as
  // well.
  expect(own.rights.grn).toEqual({ read: 1, write: 1, modify: 0, remove: 0, approve: 0 });

  expect([template.pages.length, template.isStored]).toEqual([permissionTemplate.length, false]);
  // A missing or null list is replaced by an empty one, which leads to the template.
  for (const answer of [{ screens: null }, { emp_name: '' }, null]) {
    expect(readUserPermissions(answer)).toEqual(template);
  }
  const reports = permissionTemplate.filter(({ is_report }) => is_report).map(({ key }) => key);
  expect(pagesOfTab(template.pages, 'reports').map(({ key }) => key)).toEqual(reports);
  expect(pagesOfTab(template.pages, 'screens')).toHaveLength(
    permissionTemplate.length - reports.length,
  );
  // A text is not null, so no empty list replaces it; being no list either, it yields undefined.
  expect(readUserPermissions('')).toBeUndefined();
});

test('everything on a page includes approving where it can be given', () => {
  const { grn, salesOrder } = template.rights;
  if (!grn || !salesOrder) throw new Error('Pages are missing.');
  const all = { read: 1, write: 1, modify: 1, remove: 1 };
  // grn cannot be approved, so approve stays 0 and the page still counts as fully given.
  expect(withAllToggled(pageOf('grn'), grn)).toEqual({ ...all, approve: 0 });
  const order = withAllToggled(pageOf('salesOrder'), salesOrder);
  expect(order).toEqual({ ...all, approve: 1 });
  expect(withAllToggled(pageOf('salesOrder'), order)).toEqual(salesOrder);

  const ticked = { ...template.rights, grn: withToggled(grn, 'read') };
  expect(Object.keys(changedScreens(ticked, template.rights))).toEqual(['grn']);
  const back = { ...ticked, grn: withToggled(ticked.grn, 'read') };
  // Rights are compared by value: ticking read and unticking it leaves nothing to save.
  expect(changedScreens(back, template.rights)).toEqual({});
});

test('full access of a group reaches what the search hides, and of reports only the viewing', () => {
  const screens = pagesOfTab(template.pages, 'screens');
  const found = groupsOf(screens, template.rights, ' ORDER ');
  expect(found.map(({ name, pages }) => [name, pages.length])).toEqual([
    ['Purchase', 1],
    ['Sales', 1],
  ]);
  const purchase = screens.filter(({ group }) => group === 'Purchase');
  // withGroupAccess returns only the pages it was given, so its result is laid over the full
  // rights before they are compared.
  const rights = { ...template.rights, ...withGroupAccess(purchase, template.rights, true) };
  expect(Object.keys(changedScreens(rights, template.rights))).toHaveLength(5);
  expect(groupsOf(screens, rights, '')[2]).toMatchObject({ allowed: 5, hasFullAccess: true });

  const reports = read([{ key: 'r', name: 'R', menu_name: 'Sales', is_report: 1, write: 1 }]);
  const given = withGroupAccess(reports.pages, reports.rights, true);
  // write was 1 in the answer and stays; giving access sets only read on a report.
  expect(given.r).toEqual({ read: 1, write: 1, modify: 0, remove: 0, approve: 0 });
  // The original rights hold write but not read, and write alone does not count on a report.
  expect(groupsOf(reports.pages, reports.rights, '')[0]).toMatchObject({ allowed: 0 });
});

test('copied rights leave the pages that the other user does not have', () => {
  const source = read([
    { key: 'grn', name: 'GRN', read: 1 },
    { key: 'gone', name: 'Gone', read: 1 },
  ]);
  // 'gone' is dropped because the template lacks it. Pages that the source lacks are absent too,
  // not set to 0.
  expect(copiedRights(template.rights, source)).toEqual({ grn: source.rights.grn });
});
