import { Logger } from '#/base/logger';
import { isMap, type Json } from '#/base/record';
import { settings } from '#/config/settings';
import { encrypt } from '#/utils/encrypt';

/** What proves to the server that the app itself built a body: it travels under "ss_s". */
export function getSignFromMap(body: Json): string {
  try {
    const entries = Object.entries(body)
      .filter(([key, value]) => key && key !== 'ss_s' && value != null && value !== '')
      .map(([key, value]) => key + textOf(value))
      .sort((a, b) => (a < b ? -1 : 1)); // by code unit, whatever the phone's language
    return encrypt.getMd5(settings.http.signSalt + encrypt.getMd5(entries.join('')));
  } catch (error) {
    Logger.error(`get sign fail with error: ${error}`);
    return '';
  }
}

function textOf(value: unknown): string {
  if (Array.isArray(value)) return `[${value.map(textOf).join(' ')}]`;
  return isMap(value) ? JSON.stringify(value) : String(value);
}
