export { keptEntries } from '@/shared/form/kept-entries';
