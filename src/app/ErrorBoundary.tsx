/*
 * Catches what is thrown while the screens inside it are drawn and shows a failure page in their
 * place.
 */
import { Component, type ReactNode } from 'react';
import styles from './ErrorBoundary.module.css';

/** A screen that breaks leaves a way on instead of an empty window. */
export class ErrorBoundary extends Component<{ children: ReactNode }, { failed: boolean }> {
  override state = { failed: false };

  /**
   * React calls this for errors thrown in drawing, not for those in event handlers or promises.
   */
  static getDerivedStateFromError() {
    return { failed: true };
  }

  override render() {
    // Nothing here sets failed back, so the way on is the reload.
    if (!this.state.failed) return this.props.children;
    return (
      <main role="alert" className={styles.failure}>
        <h1>This screen could not be shown</h1>
        <p>Your saved records are safe. What was being typed is lost.</p>
        <button type="button" className="nv-button nv-primary" onClick={() => location.reload()}>
          Reload
        </button>
      </main>
    );
  }
}
