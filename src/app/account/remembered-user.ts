import { readText, removeStored, writeText } from '@/core/storage';

const key = 'nv_remembered_code';

/** The user code offered at the next sign-in on this device; it outlives the sign-out. */
export const rememberedUserCode = {
  read: () => readText(key) ?? '',
  keep: (code: string) => writeText(key, code),
  forget: () => removeStored(key),
};
