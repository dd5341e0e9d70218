import { isMap, type Json } from '#/base/record';

/** Keys under which numbers belong, as far as their names tell. */
const NUMBERED =
  /^(?!room|live|company).*(id|type|count|num|price|time|code|status|state|level|flag|value|request|private|bot|role|age)$/;

/**
 * For tests of what strangers send: a record that holds `value` under whatever key somebody looks for, so that no key is
 * forgotten. With `words`, these stand where texts belong. `{'*': value, words}` within it is another.
 */
export const everyKey = (value: unknown, words = value): Json =>
  new Proxy<Json>(
    { '*': value },
    {
      get: (_, key) =>
        typeof key === 'string' && key !== 'toJSON' ? opened(NUMBERED.test(key) ? value : words) : undefined,
      has: () => true,
    },
  );

function opened(value: unknown): unknown {
  if (Array.isArray(value)) return value.map(opened);
  return isMap(value) && '*' in value ? everyKey(value['*'], value.words) : value;
}

/** In place of the app's own, so that an extra of `{"*": …}` is such a record: `vi.mock('#/model/extra_json', …)`. */
export function decodeExtraJson(text?: string | null): Json {
  try {
    const extra: unknown = JSON.parse(text ?? '');
    return isMap(extra) ? (opened(extra) as Json) : {};
  } catch {
    return {};
  }
}

export const asText = (value: unknown) => (typeof value === 'string' ? value : '');
