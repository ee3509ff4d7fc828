import { Component, type FunctionComponent, type ReactElement, useEffect, useState } from 'react';
import { confirm } from './feedback';
import { useHeldKeys } from './keys/typed-ahead';
import styles from './SheetOnDemand.module.css';

interface SheetOnDemandProps {
  children: ReactElement<{ isOpen: boolean; onClose: () => void }>;
}

/** Around a sheet that is first drawn when it opens. One that fails is closed, and its next opening is another try. */
export class SheetOnDemand extends Component<
  SheetOnDemandProps,
  { isOpen: boolean; failed: boolean }
> {
  override state = { isOpen: false, failed: false };

  static getDerivedStateFromError() {
    return { failed: true };
  }

  static getDerivedStateFromProps(
    { children }: SheetOnDemandProps,
    { isOpen: wasOpen, failed }: SheetOnDemand['state'],
  ) {
    const { isOpen } = children.props;
    return { isOpen, failed: failed && (wasOpen || !isOpen) };
  }

  /** What was entered beneath is still there to be saved. */
  override async componentDidCatch() {
    this.props.children.props.onClose();
    const reloads = await confirm({
      message:
        'This could not be opened. It may help to reload, once what you have entered is saved.',
      action: 'Reload',
      danger: true,
    });
    if (reloads) location.reload();
  }

  override render() {
    return !this.state.failed && this.props.children;
  }
}

/**
 * A sheet in a file of its own, to stand in a `SheetOnDemand`. React's `lazy` would keep a failure until the page
 * is loaded anew; here the next opening asks for the file again.
 */
export function fetchedSheet<Props extends object>(
  load: () => Promise<FunctionComponent<Props>>,
): FunctionComponent<Props> {
  let loaded: FunctionComponent<Props> | undefined;
  return (props) => {
    const [Sheet, setSheet] = useState(() => loaded);
    const [failure, setFailure] = useState<Error>();
    useEffect(() => {
      if (Sheet) return;
      load().then((sheet) => {
        loaded = sheet;
        setSheet(() => sheet);
      }, setFailure);
    }, [Sheet]);
    if (failure) throw failure;
    return Sheet ? <Sheet {...props} /> : <Coming />;
  };
}

/** Until the sheet is there, nothing that lies beneath can be pressed, or it would come to lie under that. */
function Coming() {
  useHeldKeys(true);
  return <div className={styles.cover} />;
}
