import { type ComponentType, Suspense, useState } from 'react';
import type { CreateSheetProps } from './document-form';

/** The sheet for a missing record; it is fetched and drawn when somebody first asks for it. */
export function useCreateSheet<Record>(
  Sheet: ComponentType<CreateSheetProps<Record>>,
  onSaved: (record: Record) => void,
) {
  const [creating, setCreating] = useState<{ isOpen: boolean; name: string }>();
  return {
    open: (name: string) => setCreating({ isOpen: true, name }),
    element: creating && (
      <Suspense>
        <Sheet
          isOpen={creating.isOpen}
          onClose={() => setCreating({ ...creating, isOpen: false })}
          defaultName={creating.name}
          onSaved={onSaved}
        />
      </Suspense>
    ),
  };
}
