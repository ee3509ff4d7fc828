/*
 * Serves the ledger groups through the shared collection and adds deletion by hand, since a group
 * may go only when it is no default one and holds no ledgers. Saving ties a group to an existing
 * parent and takes the inherited fields from there.
 */
import { removeRow } from '../books';
import { collection } from '../collection';
import { type Api, deskOf } from '../desk';
import { ok, refuse, refuseFields } from '../envelope';
import { type GroupRow, inherited } from '../sample/groups';
import type { PartyRow } from '../sample/parties';

/** The groups that ledgers are classed in. They are deleted under another path than they are kept. */
export default function groups(api: Api): void {
  api.delete('/groups/:id', () => {
    throw refuse('The DELETE method is not supported for this route.', 405);
  });
  api.delete('/resource/groups/:id', (request) => {
    const desk = deskOf(request);
    const group = desk.find<GroupRow>('groups', request.req.param('id'));
    if (!group) throw refuse('Record not found.', 404);
    if (group.is_default === 1) throw refuse('System group cannot be deleted.');
    // The group_id of a ledger is made a number first, because a strict comparison with a stored
    // text would miss it and let a used group go.
    const hasLedgers = desk
      .read<PartyRow>('parties')
      .some(({ group_id }) => Number(group_id) === group.id);
    if (hasLedgers) throw refuse(`${group.name} has ledgers and must stay.`);
    removeRow(desk.rows('groups'), group);
    return ok(null, 'Deleted successfully.');
  });
  collection<GroupRow>(api, {
    path: 'groups',
    search: ['name', 'group_code', 'nature'],
    perPage: Number.POSITIVE_INFINITY,
    save: (sent, old, desk) => {
      if (old?.is_default === 1) throw refuse('System group cannot be edited.');
      const parent = desk.find<GroupRow>('groups', sent.under_group_id);
      if (!parent) throw refuseFields({ under_group_id: 'Parent Group is required.' });
      // The order matters: inherited fields, the parent's own id and the zero overwrite whatever
      // was sent, so a request cannot make a default group.
      return { ...sent, ...inherited(parent), under_group_id: parent.id, is_default: 0 };
    },
  });
}
