import { isMap, type Json } from '#/base/record';
import { json, marked } from './pref';

/** What a withdrawal needs was looked at: no red dot leads there any more. */
export const profitRealNameAuth = marked('{user}_profitRealNameAuth');
export const profitBindCacheKey = marked('{user}_profitBindCacheKey');
export const profitFollow = marked('{user}_profitFollow');

/** What a user has paid for without an answer, by his id, and what he had left then. */
export const [getPaymentsInDoubt, setPaymentsInDoubt] = json('key_payments_in_doubt_{of}', {} as Json, isMap);
