/*
 * Builds the description of a party list for one category code: its wording, search, rows, table
 * and an extra action that opens the clone dialog. The label of the category supplies nearly all
 * the wording, and the same name fallback serves rows, cells and the delete question. The caller's
 * sheets are spread in last, so a key given there wins over one set here.
 */
import { copyOutline } from 'ionicons/icons';
import { textOf } from '@/core/answers';
import { type Party, partyText } from '@/core/party';
import { partyCategoryLabels } from '@/shared/code-tables/parties';
import type { ListDescription, ListDialogProps } from '@/shared/list/list-description';
import { CloneFromFirmModal } from '../CloneFromFirmModal';

type PartyList = ListDescription<Party>;

/** The list of one kind of party: customers, suppliers. */
export function partyList(
  party_category: number,
  sheets: Pick<PartyList, 'form' | 'view' | 'actions'>,
): PartyList {
  // A category without a label gives an empty word, which would leave titles, module code and
  // table id bare. The label "Supplier" gives the noun "supplier", the table id "supplier-list"
  // and the table title "Suppliers".
  const word = partyCategoryLabels[party_category] ?? '';
  const noun = word.toLowerCase();
  // A party without a name goes by the label, so the delete question still names something.
  const nameOf = (party: Party) => partyText(party, 'name') || word;
  return {
    title: word,
    moduleCode: noun,
    noun,
    searchPlaceholder: `Search ${noun} name, code or city...`,
    texts: {
      none: `No ${noun}s found`,
      add: `Add ${word}`,
      edit: 'Edit',
      deleteQuestion: (party) => `Are you sure you want to delete ${nameOf(party)}?`,
    },
    path: 'parties',
    params: { party_category },
    search: 'service',
    row: (party) => ({
      title: nameOf(party),
      amount: partyText(party, 'code'),
      subtitle:
        [textOf(party.state_name), partyText(party, 'place')].filter(Boolean).join(' - ') || '—',
      phone: partyText(party, 'mobile'),
    }),
    table: {
      id: `${noun}-list`,
      title: `${word}s`,
      columns: [
        { key: 'partyName', title: `${word} Name`, clickable: true },
        { key: 'partyCode', title: 'Code' },
        { key: 'stateName', title: 'State' },
        { key: 'villageName', title: 'City / Village' },
        { key: 'partyMobile', title: 'Mobile' },
      ],
      // These keys must match the column keys above, or a column has no value to show.
      cells: (party) => ({
        partyName: nameOf(party),
        partyCode: partyText(party, 'code'),
        stateName: party.state_name,
        villageName: partyText(party, 'place'),
        partyMobile: partyText(party, 'mobile'),
      }),
    },
    canDelete: () => true,
    removeRefusal: { refusedTitle: `Cannot Delete ${word}` },
    viewBeside: false,
    topActions: [
      {
        text: 'Clone from Firm',
        icon: copyOutline,
        // Reloading after the clone brings the copied parties into the list that is already open.
        dialog: ({ isOpen, onClose, list }: ListDialogProps<Party>) => (
          <CloneFromFirmModal
            {...{ isOpen, onClose }}
            mode="party"
            partyCategory={party_category}
            onCloned={list.reload}
          />
        ),
      },
    ],
    ...sheets,
  };
}
