import {
  createContext,
  memo,
  type ReactNode,
  useCallback,
  useContext,
  useEffect,
  useId,
  useRef,
  useState,
} from 'react';
import styles from './LineCards.module.css';
import { onDelete } from './on-delete';

/** The line that was saved last; each save counts on, so that the same line can be marked again. */
export interface MarkedLine {
  position: number;
  count: number;
}

/** The mark of a list of lines, and how a line gets it. */
export function useMarkedLine(): [MarkedLine | undefined, (position: number) => void] {
  const [marked, setMarked] = useState<MarkedLine>();
  const mark = useCallback(
    (position: number) => setMarked((last) => ({ position, count: (last?.count ?? 0) + 1 })),
    [],
  );
  return [marked, mark];
}

export interface LineCardsProps<Line> {
  /** Names the list to those who hear it. */
  label: string;
  lines: readonly Line[];
  /** What stands on a card. Keep it with `useCallback`: all cards are drawn anew when it changes. */
  content: (line: Line, position: number) => ReactNode;
  /** Comes into sight and is lit for a moment. */
  marked?: MarkedLine | undefined;
  /** Left out, a line can only be taken away. */
  onEdit?: (position: number) => void;
  onDrop: (position: number) => void;
  dropLabel?: string;
}

const markTime = 2200;

/** The lines of a form. When they change, only the cards of those that did are drawn anew. */
export function LineCards<Line>(props: LineCardsProps<Line>) {
  const { label, lines, content, marked, onEdit, onDrop, dropLabel } = props;
  const list = useRef<HTMLUListElement>(null);
  const [lit, setLit] = useState<number>();

  useEffect(() => {
    if (!marked) return;
    setLit(marked.position);
    list.current?.children[marked.position]?.scrollIntoView({ block: 'nearest' });
    const timer = setTimeout(() => setLit(undefined), markTime);
    return () => clearTimeout(timer);
  }, [marked]);

  return (
    <ul ref={list} className={styles.list} aria-label={label}>
      {lines.map((line, position) => (
        <LineCard
          // biome-ignore lint/suspicious/noArrayIndexKey: a line has no other identity before it is saved.
          key={position}
          line={line}
          content={content as LineCardProps['content']}
          position={position}
          isLit={lit === position}
          onEdit={onEdit}
          onDrop={onDrop}
          dropLabel={dropLabel}
        />
      ))}
    </ul>
  );
}

interface LineCardProps extends Omit<LineCardsProps<unknown>, 'label' | 'lines' | 'marked'> {
  line: unknown;
  position: number;
  isLit: boolean;
}

/** The id for the name on a card, by which its buttons are told from those of the other lines. */
const NameId = createContext<string | undefined>(undefined);

const LineCard = memo(function LineCard(props: LineCardProps) {
  const { line, content, position, isLit, onEdit, onDrop } = props;
  const { dropLabel = 'Delete item' } = props;
  const nameId = useId();
  return (
    <li className={styles.card} data-lit={isLit || undefined}>
      <NameId value={nameId}>{content(line, position)}</NameId>
      <div className={styles.buttons}>
        {onEdit && (
          <button
            type="button"
            className="nv-icon-button"
            aria-label="Edit item"
            aria-describedby={nameId}
            title="Edit item"
            onClick={() => onEdit(position)}
          >
            <Icon path="m5 19 1-4L16.5 4.5l3 3L9 18Z" />
          </button>
        )}
        <button
          type="button"
          className="nv-icon-button"
          aria-label={dropLabel}
          aria-describedby={nameId}
          title={dropLabel}
          onClick={onDelete(() => onDrop(position))}
        >
          <Icon path="M5 7h14M10 7V4h4v3M7 7l1 13h8l1-13" />
        </button>
      </div>
    </li>
  );
});

interface LineCardContentProps {
  name: string;
  /** Stands at the right, already with its currency. */
  amount: string;
  /** Smaller, under the name. */
  children?: ReactNode;
}

/** The usual card: a name, an amount, and what else is to be known of the line. */
export function LineCardContent({ name, amount, children }: LineCardContentProps) {
  return (
    <>
      <div id={useContext(NameId)} className={styles.name}>
        {name}
      </div>
      <div className={styles.amount}>{amount}</div>
      <div className={styles.details}>{children}</div>
    </>
  );
}

/** Plain drawings: in a long document, hundreds of icon components would take a second to appear. */
function Icon({ path }: { path: string }) {
  return (
    <svg viewBox="0 0 24 24" aria-hidden="true">
      <path d={path} />
    </svg>
  );
}
