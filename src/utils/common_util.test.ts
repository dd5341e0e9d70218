import { expect, test, vi } from 'vitest';
import { FastClickUtil } from '#/base/tap_guard';
import * as util from '#/utils/common_util';

const items = (count: number) => Array.from({ length: count }, (_, i) => i);
const sizes = (count: number, size: number) => util.splitList(items(count), size).map((chunk) => chunk.length);

test.each<[unknown, unknown]>([
  [sizes(17, 8), [8, 8, 1]],
  [sizes(16, 8), [8, 8]],
  [sizes(0, 8), [0]],
  [sizes(17, 1), [17]],
  [util.maxLength('😀😀😀😀', 3), '😀😀😀...'],
  [util.maxLength('😀😀😀', 3), '😀😀😀'],
  [util.maxLength('雨❤️❤️❤️', 3), '雨❤️❤️...'],
  [util.maxLength(null, 3), ''],
  [util.getTextOverflowCount('😀'.repeat(141)), 1],
  [util.getTextOverflowCount('❤️'.repeat(140)), 0],
  [util.getTrimText(' a\r\n\r\nb \n'), 'a\nb'],
  [util.checkWechatNumber('abc12', true), false],
  [util.checkWechatNumber('abc-12', true), true],
  [util.checkWechatNumber('?', false), true],
  [util.isValidUrl('httpabc'), true],
  [util.isValidUrl(null), false],
  [util.hexToColor('#00ff00'), '#00ff00'],
  [util.hexToColor('#00ff0'), undefined],
  [util.hexToColor('#00ff0g'), undefined],
  [util.ConvertUtil.convert(1), '0.04'],
  [util.ConvertUtil.convertWithUnitYuan(25), '1.00元'],
  [util.ConvertUtil.convert(null), ''],
  [
    ['FALSE', 'no', '0', '', 2, 1, 1.5, null, []].map(util.convertToBool),
    [false, true, true, false, false, true, false, false, false],
  ],
])('%j', (result, expected) => expect(result).toEqual(expected));

test('each tap restarts the guard', () => {
  vi.useFakeTimers({ now: 1e12 });
  const guard = new FastClickUtil();
  const after = (ms: number) => {
    vi.advanceTimersByTime(ms);
    return guard.isFastClick();
  };
  expect([0, 100, 250, 300].map(after)).toEqual([false, true, true, false]);
});
