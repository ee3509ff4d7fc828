/*
 * Describes the sales zone master as data, one object for the entry form and one for the list, and
 * has masterForm and listScreen build the components from them. A record goes through `start` to
 * become the text of the form, and `body` turns that text back into what is sent. The list
 * description holds the finished form component, so the form has to be built first.
 */
import { textOf } from '@/core/answers';
import { formatDate } from '@/core/dates';
import type { RecordId } from '@/core/record-id';
import { missing } from '@/shared/form/checks';
import { type MasterForm, masterForm } from '@/shared/form/master-form';
import { listScreen } from '@/shared/list/ListScreen';
import type { ListDescription } from '@/shared/list/list-description';

/** A territory in which the firm sells; customers are filed under them. */
interface SalesZone {
  id: RecordId;
  zone_name?: string | null;
  remark?: string | null;
  created_at?: string | null;
}

interface ZoneEntries {
  zone_name: string;
  remark: string;
}

export const salesZoneForm: MasterForm<ZoneEntries, SalesZone> = {
  noun: 'Sales Zone',
  path: 'sales-zones',
  name: 'zone_name',
  // There may be no record to start from, hence the optional chaining on `zone`.
  start: (zone) => ({ zone_name: textOf(zone?.zone_name), remark: textOf(zone?.remark) }),
  sections: () => [
    {
      title: 'Sales Zone Information',
      fields: [
        {
          kind: 'text',
          key: 'zone_name',
          label: 'Zone Name',
          required: true,
          placeholder: 'Tap to Enter',
        },
        {
          kind: 'text',
          key: 'remark',
          label: 'Remark',
          placeholder: 'Tap to Enter',
          width: 'two-thirds',
        },
      ],
    },
  ],
  checks: [missing('zone_name', 'Zone Name is required.')],
  // The id is spread in only when there is one, so a body without it has no `id` key at all. A
  // remark of nothing but blanks trims to '' and goes out as null, while 'North ' goes out as
  // 'North'.
  body: ({ zone_name, remark }, id) => ({
    ...(id && { id: Number(id) }),
    zone_name: zone_name.trim(),
    remark: remark.trim() || null,
  }),
};

const SalesZoneForm = masterForm(salesZoneForm);

export const salesZoneList: ListDescription<SalesZone> = {
  title: 'Sales Zones',
  moduleCode: 'sales_zone',
  noun: 'sales zone',
  searchPlaceholder: 'Search sales zone name or remark...',
  path: 'sales-zones',
  pageSizeParam: null,
  row({ id, zone_name, remark, created_at }) {
    const text = textOf(remark);
    return {
      title: textOf(zone_name),
      subtitle: text ? `Remark: ${text}` : 'No remark',
      date: formatDate(created_at, ''),
      badge: 'Zone',
      badgeColor: 'primary',
      details: [
        { label: 'Zone ID', value: textOf(id) },
        { label: 'Remark', value: text || '-' },
        { label: 'Created', value: formatDate(created_at) },
      ],
    };
  },
  form: SalesZoneForm,
};

const SalesZoneList = listScreen(salesZoneList);
export default SalesZoneList;
