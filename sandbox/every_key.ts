import { isMap, type Json } from '#/base/record';

/** Keys under which numbers belong, as far as their names tell. */
const NUMBERED =
  /^(?!room|live|company).*(id|type|count|num|price|time|code|status|state|level|flag|value|request|private|bot|role|age)$/;

/**
 * For tests of what strangers send: a record that holds the value of its "*" under whatever other key somebody looks for,
 * so that none is forgotten; with `words`, these where texts belong. Records of this kind may lie within one another.
 */
function everyKey({ '*': value, words = value, ...own }: Json): Json {
  const get = (_: Json, key: string | symbol) => {
    if (typeof key !== 'string' || key === 'toJSON') return;
    if (key in own) return own[key];
    return opened(NUMBERED.test(key) ? value : words);
  };
  return new Proxy<Json>({ '*': value }, { get, has: () => true });
}

function opened(value: unknown): unknown {
  if (Array.isArray(value)) return value.map(opened);
  return isMap(value) && '*' in value ? everyKey(value) : value;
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
