/*
 * Shows four buttons that each open a quick action by its type. Buttons and host pass nothing to
 * each other directly: the type goes through `openQuickAction` from the app's context.
 */
import { useApp } from '@/core/app-context';
import { QuickActionHost } from './QuickActionHost';

/** The quick actions that no screen asks for by itself. */
export default function QuickActionsSpecimen() {
  const { openQuickAction } = useApp();
  return (
    <main style={{ display: 'flex', gap: 8, padding: 16 }}>
      {['sale', 'purchase', 'payment', 'customer'].map((type) => (
        <button
          key={type}
          type="button"
          className="nv-button"
          onClick={() => openQuickAction(type)}
        >
          {type}
        </button>
      ))}
      <QuickActionHost />
    </main>
  );
}
