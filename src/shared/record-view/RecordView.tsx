/*
 * Shows one master record and turns a description of its kind into a view component. The id and
 * the row handed over go to `useShownRecord`, whose result feeds the title, the buttons and the
 * cards of the body alike. The actions are worked out once and shared: the menu lists them, and a
 * card finds one by its text through `actionOf`. The frame decides between sheet, pane and page.
 */
import { createOutline, ellipsisVertical, trashOutline } from 'ionicons/icons';
import { type FunctionComponent, useMemo } from 'react';
import { firstFilled, unwrapData } from '@/core/answers';
import { isRecord, type JsonRecord, recordOf } from '@/core/json';
import { openActionSheet } from '../action-sheet';
import { IconButton } from '../IconButton';
import type { RowButton } from '../list/row-menu';
import { detailActionButtons } from '../list/saved-record';
import { titleCase } from '../wording';
import { NoRecord, RecordFrame } from './RecordFrame';
import type { RecordDescription } from './record-description';
import { changesOf, type RecordViewProps } from './record-handlers';
import { useShownRecord } from './use-shown-record';

interface Props<R extends object> extends RecordViewProps {
  description: RecordDescription<R>;
}

/** One record of the masters, to be read: a party, a product. */
function RecordView<R extends object = JsonRecord>({ description, onClose, ...props }: Props<R>) {
  const { noun, path, member = '', body } = description;
  // `onClose` is split off in the signature, so the `props` passed to `changesOf` lack it and its
  // handlers run without closing the view first.
  const { isOpen = true, isTabletPane = false, refreshKey = 0, initialData, customActions } = props;
  // `useShownRecord` picks again whenever this function changes, so it must keep its identity from
  // one render to the next.
  const pick = useMemo(() => (answer: unknown) => recordIn(answer, member), [member]);
  const shown = useShownRecord({
    endpoint: path,
    isOpen,
    inHand: initialData as JsonRecord | undefined,
    refreshKey,
    name: noun,
    pick,
  });
  const { id, record } = shown;
  // This return has to stay below the hooks, which must run in the same order on each render.
  if (isTabletPane && id === undefined && !record) return <NoRecord noun={noun} />;

  const kind = titleCase(noun);
  const title = firstFilled(record ?? {}, description.name) || `${kind} Details`;
  // It stays open beneath the form, and is closed by its list where its record goes.
  const { edit, remove } = changesOf(record, props);
  const actions = detailActionButtons(customActions, record, id, title);
  // `edit` and `remove` are undefined where the opener or the record does not allow them, and
  // their entries then drop out. Delete comes last, after the list's own actions.
  const entries: RowButton[] = [
    ...(edit ? [{ text: `Edit ${kind}`, icon: createOutline, handler: edit }] : []),
    ...actions,
    ...(remove
      ? [{ text: 'Delete', icon: trashOutline, role: 'destructive' as const, handler: remove }]
      : []),
  ];
  return (
    <RecordFrame
      {...props}
      onClose={onClose}
      // The row of the list tells nearly all; what the cards read themselves, they wait for themselves.
      shown={{ ...shown, isLoading: shown.isLoading && !record }}
      noun={noun}
      title={title}
      label={`${kind} Details`}
      buttons={
        <>
          {edit && (
            <IconButton
              icon={createOutline}
              label={description.editLabel ?? `Edit ${kind}`}
              onClick={edit}
            />
          )}
          <IconButton
            icon={ellipsisVertical}
            label="More Options"
            onClick={() => void openActionSheet(title, entries)}
          />
        </>
      }
    >
      {record &&
        body.map((Card, place) => (
          <Card
            // biome-ignore lint/suspicious/noArrayIndexKey: the cards of a record keep their places.
            key={place}
            record={record as R}
            id={id}
            refreshKey={refreshKey}
            actionOf={(text) => actions.find((action) => action.text === text)?.handler}
          />
        ))}
    </RecordFrame>
  );
}

/** The view of one kind of record. */
export function viewOfRecord<R extends object>(
  description: RecordDescription<R>,
): FunctionComponent<RecordViewProps> {
  // Call this once for each kind, outside of rendering. Every call makes a new component type, and
  // React would unmount the old view and lose its state. The description stands after the props,
  // so they cannot replace it.
  return (props) => <RecordView {...props} description={description} />;
}

/**
 * The named member is tried before the unwrapped answer itself: with the member "party", both `{
 * party: { id: 7 } }` and `{ id: 7 }` give `{ id: 7 }`. Null means that no record was found.
 */
function recordIn(answer: unknown, member: string): JsonRecord | null {
  const data = unwrapData(answer);
  const inner = recordOf(data)[member];
  return [inner, data].find(isRecord) ?? null;
}
