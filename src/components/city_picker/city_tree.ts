import { provincesData } from '#/utils/provinces';
import { places } from './places';

/** A province, city or district. */
export interface Point {
  code: number;
  name: string;
  /** The first letter of its name in Latin script. */
  letter: string;
  child: readonly Point[];
}

const ANYWHERE: Point = { code: 100101, name: '不限', letter: 'b', child: [] };
const trees = new Map<string, Pick<Point, 'letter' | 'child'>>();

/** A province with all that belongs to it. Other codes stand for "anywhere". */
export function provinceOf(code: string, name: string): Point {
  const tree = trees.get(code) ?? readProvince(code);
  trees.set(code, tree);
  return { code: Number(code), name, ...tree };
}

function readProvince(code: string) {
  const [head, ...cities] = blockOf(code.slice(0, 2));
  if (!head) return { letter: 'b', child: [ANYWHERE] };
  return { letter: head.slice(2), child: cities.map((line) => readCity(head.slice(0, 2), line)) };
}

function blockOf(province: string): string[] {
  const start = places.indexOf(`\n\n${province}`) + 2;
  if (start < 2) return [];
  const end = places.indexOf('\n\n', start);
  return places.slice(start, end < 0 ? undefined : end).split('\n');
}

function readCity(province: string, line: string): Point {
  const [city = '', ...areas] = line.split(' ');
  const own = readPlace(province, city);
  const prefix = String(own.code).slice(0, 4);
  return { ...own, child: areas.map((area) => readPlace(prefix, area)) };
}

function readPlace(prefix: string, text: string): Point {
  const digits = text.search(/\D/);
  const code = Number((prefix + text.slice(0, digits)).padEnd(6, '0'));
  return { code, letter: text.charAt(digits), name: text.slice(digits + 1), child: [] };
}

/** The province that a code belongs to, whatever place it names; nothing for one that stands for "anywhere". */
export function provinceCodeOf(code = ''): string | undefined {
  const province = `${code.slice(0, 2)}0000`;
  return code.length === 6 && province in provincesData ? province : undefined;
}
