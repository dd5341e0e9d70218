import { expect, test } from 'vitest';
import { rangeText, rowsOf } from './ranges';

test.each<[rows: [string, string], unit: string, text: string, again: [string, string]]>([
  [['不限', '不限'], 'cm', '不限', ['不限', '不限']],
  [['170cm', '不限'], 'cm', '170cm以上', ['170cm', '不限']],
  [['不限', '160cm'], 'cm', '160cm以下', ['不限', '160cm']],
  [['180cm', '160cm'], 'cm', '160-180cm', ['160cm', '180cm']],
  [['100kg', '45kg'], 'kg', '45-100kg', ['45kg', '100kg']],
  [['170cm', '170cm'], 'cm', '170cm', ['不限', '不限']],
])('%o is kept as %s%s', (rows, unit, text, again) => {
  expect([rangeText(rows, unit), rowsOf(text, unit, '不限')]).toEqual([text, again]);
});
