import { Component, type PropsWithChildren, Suspense } from 'react';
import { confirm } from './feedback';
import { useHeldKeys } from './keys/typed-ahead';
import styles from './SheetOnDemand.module.css';

/**
 * Around a sheet that is fetched when it is first opened. Until it is there, nothing that lies beneath can be
 * pressed, or the sheet would come to lie under it.
 */
export class SheetOnDemand extends Component<PropsWithChildren, { failed: boolean }> {
  override state = { failed: false };

  static getDerivedStateFromError() {
    return { failed: true };
  }

  /** What was entered beneath is still there to be saved. */
  override async componentDidCatch() {
    const reloads = await confirm({
      message:
        'This could not be opened. It may help to reload, once what you have entered is saved.',
      action: 'Reload',
      danger: true,
    });
    if (reloads) location.reload();
  }

  override render() {
    return !this.state.failed && <Suspense fallback={<Coming />}>{this.props.children}</Suspense>;
  }
}

function Coming() {
  useHeldKeys(true);
  return <div className={styles.cover} />;
}
