/*
 * Describes the list of terms and builds its screen; the form comes finished from the shared terms
 * code, so only the rows are worked out here.
 */
import { textOf } from '@/core/answers';
import { formatDate } from '@/core/dates';
import { listScreen } from '@/shared/list/ListScreen';
import type { ListDescription } from '@/shared/list/list-description';
import type { TermEntry } from '@/shared/terms/document-terms';
import { TermFormModal } from '@/shared/terms/term-form';

/**
 * In characters, not counting the dots that are added after a cut.
 */
const longestSubtitle = 55;

export const termList: ListDescription<TermEntry> = {
  title: 'Terms',
  moduleCode: 'terms',
  noun: 'term',
  searchPlaceholder: 'Search term title or conditions...',
  path: 'terms',
  pageSizeParam: null,
  row(term) {
    const type = textOf(term.type);
    const conditions = textOf(term.conditions);
    const isDefault = textOf(term.is_default) === '1';
    // Conditions of exactly 55 characters stay whole; from 56 on, the first 55 are kept and '...'
    // follows. The details show the full text either way.
    const isLong = conditions.length > longestSubtitle;
    const subtitle = isLong ? `${conditions.slice(0, longestSubtitle)}...` : conditions;
    return {
      title: textOf(term.title) || 'Untitled Term',
      subtitle: subtitle || 'No conditions',
      amount: type || 'Sales',
      date: formatDate(term.created_at, ''),
      badge: isDefault ? 'Default' : type || 'Term',
      badgeColor: isDefault ? 'success' : 'secondary',
      details: [
        { label: 'Type', value: type || '-' },
        { label: 'Default', value: isDefault ? 'Yes' : 'No' },
        { label: 'Conditions', value: conditions || '-' },
      ],
    };
  },
  form: TermFormModal,
};

const TermsList = listScreen(termList);
export default TermsList;
