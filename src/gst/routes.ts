/*
 * Maps the GST report paths to pages that are imported when `load` is called, not at start-up.
 * GSTR-1 and GSTR-2 share one page module for the return and one for a section; the `kind` in
 * `props` tells such a page which return it shows.
 */
import type { RouteRow } from '@/core/routes';

export const gstRoutes: readonly RouteRow[] = [
  {
    path: '/reports/gst/gstr-1/section/:section',
    props: { kind: 'gstr-1' },
    load: () => import('./gstr-section'),
  },
  {
    path: '/reports/gst/gstr-1',
    props: { kind: 'gstr-1' },
    load: () => import('./gstr-return'),
  },
  {
    path: '/reports/gst/gstr-2/section/:section',
    props: { kind: 'gstr-2' },
    load: () => import('./gstr-section'),
  },
  {
    path: '/reports/gst/gstr-2',
    props: { kind: 'gstr-2' },
    load: () => import('./gstr-return'),
  },
  { path: '/reports/gst/gstr-3b/transactions', load: () => import('./gstr-3b/transactions') },
  { path: '/reports/gst/gstr-3b', load: () => import('./gstr-3b/gstr-3b') },
  {
    path: '/reports/gst/reconciliation/runs/:runId',
    load: () => import('./reconciliation/recon-run-lines'),
  },
  {
    path: '/reports/gst/reconciliation',
    load: () => import('./reconciliation/gstr2b-reconciliation'),
  },
  { path: '/reports/gst', load: () => import('./gst-hub') },
];
