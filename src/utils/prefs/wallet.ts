import { marked } from './pref';

/** What a withdrawal needs was looked at: no red dot leads there any more. */
export const profitRealNameAuth = marked('{user}_profitRealNameAuth');
export const profitBindCacheKey = marked('{user}_profitBindCacheKey');
export const profitFollow = marked('{user}_profitFollow');
