import { isMap, type Json } from '#/base/record';

/** Keys under which numbers belong, as far as their names tell. */
const NUMBERED =
  /^(?!room|live|company).*(id|type|count|num|price|time|code|status|state|level|flag|value|request|private|bot|role|age)$/;

/**
 * For tests of malicious messages: a record that has the value of its "*" under every key that is read, or `words`
 * under keys of texts. Such records can be nested.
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

/** Replaces the app's own, so that an extra of `{"*": …}` is such a record: `vi.mock('#/model/extra_json', …)`. */
export function decodeExtraJson(text?: string | null): Json {
  try {
    const extra: unknown = JSON.parse(text ?? '');
    return isMap(extra) ? (opened(extra) as Json) : {};
  } catch {
    return {};
  }
}

export const asText = (value: unknown) => (typeof value === 'string' ? value : '');
