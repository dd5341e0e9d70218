import { Logger } from '#/base/logger';

/** With keys of these names a record could be made neither a text nor a number of: whoever tried would fail. */
const plain = (key: string, value: unknown) => (key === 'toString' || key === 'valueOf' ? undefined : value);

/** Reads the "extra" text that travels in control messages; an empty record where it can't be read. */
export function decodeExtraJson(text?: string | null): Record<string, unknown> {
  if (!text) return {};
  try {
    const extra: unknown = JSON.parse(text, plain);
    if (extra === null) return {};
    if (typeof extra === 'object' && !Array.isArray(extra)) return extra as Record<string, unknown>;
    throw new TypeError('not a record');
  } catch (error) {
    Logger.error(`decode msg ctrl extra failed with ${error}`);
    return {};
  }
}

/** One of its values, where a text belongs: whoever sends it may put anything there. */
export const asText = (value: unknown) => (typeof value === 'string' ? value : '');
