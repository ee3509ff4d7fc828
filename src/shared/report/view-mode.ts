/*
 * Decides whether reports appear as cards or as a table and keeps the components that use the hook
 * in step. A valid stored choice comes first, and without one the width decides. A new choice goes
 * into the hook's own state, then into storage, then out as a window event that the other hooks in
 * this window follow. Other windows learn of it from the browser's storage event and read the
 * stored value anew.
 */
import { useCallback, useEffect, useState } from 'react';
import { readText, writeText } from '@/core/storage';
import { wideWindow } from '../wide-window';

/** Cards or a table: one choice for all reports of this device, in every open window. */
export type ReportViewMode = 'grid' | 'table';

export const reportViewModeKey = 'norvane_report_view_mode';
export const reportViewModeEvent = 'report-view-mode-changed';

/**
 * Storage can hold any text: 'cards' becomes undefined here, and currentMode falls back to the
 * width.
 */
function modeOf(value: unknown): ReportViewMode | undefined {
  return value === 'grid' || value === 'table' ? value : undefined;
}

export function readReportViewMode(): ReportViewMode | undefined {
  return modeOf(readText(reportViewModeKey));
}

/** The width of the window decides until somebody chooses. */
export function defaultReportViewMode(): ReportViewMode {
  return typeof window !== 'undefined' && window.matchMedia(wideWindow).matches ? 'table' : 'grid';
}

const currentMode = () => readReportViewMode() ?? defaultReportViewMode();

export interface ReportViewModeBinding {
  viewMode: ReportViewMode;
  isTableView: boolean;
  setViewMode: (mode: ReportViewMode) => void;
  toggleViewMode: () => void;
}

export function useReportViewMode(): ReportViewModeBinding {
  const [viewMode, show] = useState(currentMode);

  useEffect(() => {
    const width = window.matchMedia(wideWindow);
    // React calls currentMode as an updater, so storage is read again and a change of width cannot
    // override a choice.
    const onWidth = () => show(currentMode);
    const onChoice = (event: Event) => {
      const mode = modeOf((event as CustomEvent).detail);
      if (mode) show(mode);
    };
    // Told by the other windows only.
    const onStorage = ({ key }: StorageEvent) => {
      // The key is null when the whole storage was cleared, which takes the choice along.
      if (key === reportViewModeKey || key === null) show(currentMode);
    };
    width.addEventListener('change', onWidth);
    window.addEventListener(reportViewModeEvent, onChoice);
    window.addEventListener('storage', onStorage);
    return () => {
      width.removeEventListener('change', onWidth);
      window.removeEventListener(reportViewModeEvent, onChoice);
      window.removeEventListener('storage', onStorage);
    };
  }, []);

  const setViewMode = useCallback((mode: ReportViewMode) => {
    show(mode);
    writeText(reportViewModeKey, mode);
    // The mode travels in the event, so listeners need not read it back from storage.
    window.dispatchEvent(new CustomEvent(reportViewModeEvent, { detail: mode }));
  }, []);

  return {
    viewMode,
    isTableView: viewMode === 'table',
    setViewMode,
    toggleViewMode: () => setViewMode(viewMode === 'table' ? 'grid' : 'table'),
  };
}
