import { refuse } from '../refusal';
import type { Call } from '../server';

/** What a request carries in its query and body. A query knows texts only, so numbers are read from both. */
export class Params {
  constructor(readonly all: Record<string, unknown>) {}

  has(key: string): boolean {
    return this.all[key] !== undefined && this.all[key] !== null;
  }

  text(key: string, initial = ''): string {
    if (!this.has(key)) return initial;
    const value = this.all[key];
    if (typeof value === 'object') throw wrong(key);
    return String(value);
  }

  int(key: string, initial = 0): number {
    const value = this.all[key];
    if (!this.has(key) || value === '') return initial;
    const number = typeof value === 'boolean' ? Number.NaN : Number(value);
    if (!Number.isInteger(number)) throw wrong(key);
    return number;
  }

  /** A list of ids, or their text joined by commas. */
  ids(key: string): number[] {
    const value = this.all[key] ?? '';
    const list = Array.isArray(value) ? value : String(value).split(',').filter(Boolean);
    const ids = list.map(Number);
    if (!ids.every(Number.isInteger)) throw wrong(key);
    return ids;
  }

  map(key: string): Record<string, unknown> {
    const value = this.all[key] ?? {};
    if (typeof value !== 'object' || Array.isArray(value)) throw wrong(key);
    return value as Record<string, unknown>;
  }
}

const wrong = (key: string) => refuse(400, `参数错误：${key}`);

export function queryOf(call: Call): Record<string, unknown> {
  return fromPairs(call.query);
}

/** JSON or a form. Anything else, uploads for instance, has no parameters. */
export function bodyOf(call: Call): Record<string, unknown> {
  const type = call.headers['content-type'] ?? '';
  if (!call.body.length) return {};
  if (type.includes('form-urlencoded')) return fromPairs(new URLSearchParams(call.body.toString()));
  if (!type.includes('json')) return {};
  try {
    const body: unknown = JSON.parse(call.body.toString());
    if (typeof body === 'object' && body && !Array.isArray(body)) return body as Record<string, unknown>;
  } catch {}
  throw refuse(400, '请求格式错误');
}

/** A key that comes several times is a list. */
function fromPairs(pairs: URLSearchParams): Record<string, unknown> {
  return Object.fromEntries(
    [...new Set(pairs.keys())].map((key) => {
      const values = pairs.getAll(key);
      return [key, values.length > 1 ? values : values[0]];
    }),
  );
}
