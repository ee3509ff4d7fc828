import { type ComponentType, useState } from 'react';
import { SheetOnDemand } from '../SheetOnDemand';
import { SheetSavingContext } from './SaveButton';

/** The sheet that creates a missing record without leaving the form. */
export interface CreateSheetProps<Record> {
  isOpen: boolean;
  onClose: () => void;
  defaultName?: string;
  onSaved?: (record: Record) => void;
}

/** The sheet for a missing record; it is fetched and drawn when somebody first asks for it. */
export function useCreateSheet<Record>(
  Sheet: ComponentType<CreateSheetProps<Record>>,
  onSaved: (record: Record) => void,
) {
  const [creating, setCreating] = useState<{ isOpen: boolean; name: string }>();
  return {
    open: (name: string) => setCreating({ isOpen: true, name }),
    element: creating && (
      <SheetSavingContext.Consumer>
        {({ noteEntry }) => (
          <SheetOnDemand>
            <Sheet
              isOpen={creating.isOpen}
              onClose={() => setCreating({ ...creating, isOpen: false })}
              defaultName={creating.name}
              onSaved={(record) => {
                noteEntry();
                onSaved(record);
              }}
            />
          </SheetOnDemand>
        )}
      </SheetSavingContext.Consumer>
    ),
  };
}
