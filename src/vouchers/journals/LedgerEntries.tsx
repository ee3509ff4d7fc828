import { useCallback, useRef, useState } from 'react';
import type { Party } from '@/core/party';
import { plainInr } from '@/core/rupees';
import { Badge } from '@/shared/Badge';
import { LineCardContent, LineCards, useMarkedLine } from '@/shared/lines/LineCards';
import type { RecordRead } from '@/shared/reads';
import styles from './JournalEntryForm.module.css';
import type { JournalValues } from './journal-entry';
import { LedgerLineEditor } from './LedgerLineEditor';
import { type LedgerLine, type LineRules, sideNames } from './ledger-lines';

interface LedgerEntriesProps {
  lines: readonly LedgerLine[];
  rules: LineRules;
  ledgers: RecordRead<Party[]>;
  change: (by: (values: JournalValues) => Partial<JournalValues>) => void;
}

/** The lines of a journal entry, and the editor that lies over them. */
export function LedgerEntries({ lines, rules, ledgers, change }: LedgerEntriesProps) {
  const [editor, setEditor] = useState<{ isOpen: boolean; position?: number }>({ isOpen: false });
  const [marked, mark] = useMarkedLine();
  const addButton = useRef<HTMLButtonElement>(null);

  const edit = useCallback((position?: number) => setEditor({ isOpen: true, position }), []);
  const drop = useCallback(
    (position: number) => change(({ lines }) => ({ lines: lines.toSpliced(position, 1) })),
    [change],
  );
  const put = (line: LedgerLine) => {
    const { position = lines.length } = editor;
    const next = lines.toSpliced(position, 1, line);
    change(() => ({ lines: next }));
    mark(position);
    // Whatever comes after it is a new line.
    setEditor({ isOpen: true });
    return next;
  };
  const { places } = rules;
  const content = useCallback(
    ({ ledger_name, acc_id, amount, c_or_d, remark }: LedgerLine) => (
      <LineCardContent name={ledger_name || `Ledger #${acc_id}`} amount={plainInr(amount, places)}>
        <Badge tone={c_or_d === 'CR' ? 'success' : 'danger'}>{sideNames[c_or_d]}</Badge>
        {remark && ` • ${remark}`}
      </LineCardContent>
    ),
    [places],
  );
  return (
    <>
      {lines.length > 0 && (
        <LineCards
          label="Ledger Entries"
          lines={lines}
          content={content}
          marked={marked}
          onEdit={edit}
          onDrop={drop}
          addButton={addButton}
        />
      )}
      <button
        ref={addButton}
        type="button"
        data-autofocus
        className={`nv-button ${styles.add}`}
        onClick={() => edit()}
      >
        Add new line
      </button>
      <LedgerLineEditor
        isOpen={editor.isOpen}
        onClose={() => setEditor((current) => ({ ...current, isOpen: false }))}
        lines={lines}
        line={editor.position === undefined ? undefined : lines[editor.position]}
        rules={rules}
        ledgers={ledgers}
        onSave={put}
      />
    </>
  );
}
