import { createHash } from 'node:crypto';
import { settings } from '#/config/settings';

export const md5 = (text: string | Buffer) => createHash('md5').update(text).digest('hex');

/** What a body must carry under "ss_s": written here anew, so that a fault of the app can't hide in shared code. */
export function signatureOf(body: Record<string, unknown>): string {
  const entries = Object.entries(body)
    .filter(([key, value]) => key && key !== 'ss_s' && value !== null && value !== '')
    .map(([key, value]) => key + textOf(value));
  entries.sort((a, b) => (a < b ? -1 : a > b ? 1 : 0));
  return md5(settings.http.signSalt + md5(entries.join('')));
}

function textOf(value: unknown): string {
  if (Array.isArray(value)) return `[${value.map(textOf).join(' ')}]`;
  return typeof value === 'object' ? JSON.stringify(value) : String(value);
}
