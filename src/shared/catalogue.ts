export { readCatalogue } from '@/core/catalogue';
