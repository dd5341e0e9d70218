import { Logger } from '#/base/logger';

/** Reads the "extra" text that travels in control messages; an empty map where it can't be read. */
export function decodeExtraJson(text?: string | null): Record<string, unknown> {
  if (!text) return {};
  try {
    const extra: unknown = JSON.parse(text);
    if (extra === null) return {};
    if (typeof extra === 'object' && !Array.isArray(extra)) return extra as Record<string, unknown>;
    throw new TypeError('not a map');
  } catch (error) {
    Logger.error(`decode msg ctrl extra failed with ${error}`);
    return {};
  }
}

/** A value of an extra, where a text belongs. */
export const asText = (value: unknown) => (typeof value === 'string' ? value : '');
