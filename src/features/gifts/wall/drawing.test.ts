import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { type ConfigEntry, ztAction } from '#/api/dorv_zt_action';
import { screen } from '#/base/screen';
import { GiftModel } from '#/model/gift';
import * as toasts from '#/utils/toast/toast_util';
import { SendScrawlGiftController } from './drawing';

const rose = new GiftModel({ id: 4, icon: 'rose.png', price: 10 });
const heart = new GiftModel({ id: 1, icon: 'heart.png', price: 1 });
let gift: GiftModel;
let drawing: SendScrawlGiftController;
const templates = vi.fn<() => ConfigEntry[]>();

beforeEach(async () => {
  vi.useFakeTimers();
  vi.spyOn(ztAction, 'doGetDynConfigByKey').mockImplementation(
    async () => new ApiResponse(0, '', { configs: templates() }),
  );
  templates.mockReturnValue([
    { screen_width: 100, screen_height: 200, template: [{ template_id: 7, template_coord: spots(40) }] },
    { template: 'none' },
  ]);
  gift = rose;
  drawing = new SendScrawlGiftController(() => gift).begin();
  await vi.advanceTimersByTimeAsync(0);
});
afterEach(() => drawing.end());

const spots = (count: number) => Array.from({ length: count }, (_, i) => ({ dx: 50, dy: i }));
const places = () => drawing.scrawlList.map(({ dx, dy }) => [Math.round(dx), Math.round(dy)]);

function draw(from: [number, number], ...to: [number, number][]) {
  drawing.scrawlStart({ dx: from[0], dy: from[1] });
  for (const [dx, dy] of to) drawing.addScrawl({ dx, dy });
  drawing.scrawlEnd();
}

test.each<[what: string, way: [number, number][], number[][]]>([
  [
    'a finger that rests',
    [
      [10, 10],
      [20, 20],
    ],
    [[10, 10]],
  ],
  [
    'a slow one',
    [
      [0, 50],
      [20, 50],
      [40, 50],
      [60, 50],
      [80, 50],
      [100, 50],
    ],
    [
      [0, 50],
      [30, 50],
      [60, 50],
      [90, 50],
    ],
  ],
  [
    'a fast one',
    [
      [0, 50],
      [100, 50],
    ],
    [
      [0, 50],
      [30, 50],
      [60, 50],
      [90, 50],
    ],
  ],
  [
    'one that slips off the screen',
    [
      [0, 50],
      [-100, 50],
      [30, 50],
    ],
    [
      [0, 50],
      [30, 50],
    ],
  ],
])('gifts follow %s at equal distances', (_what, [from = [0, 0], ...to], expected) => {
  draw(from, ...to);
  expect(places()).toEqual(expected);
});

test('each gift keeps its kind and price, and lines are taken back one by one', () => {
  draw([0, 0], [60, 0]);
  gift = heart;
  draw([0, 90], [30, 90]);
  expect([drawing.scrawlList.map(({ giftId }) => giftId), drawing.getScrawlPrice()]).toEqual([[4, 4, 4, 1, 1], 32]);
  drawing.backOut();
  expect(drawing.getScrawlPrice()).toBe(30);
  drawing.backOut();
  drawing.backOut();
  expect(drawing.scrawlList).toEqual([]);
});

test('a full drawing takes nothing more, and what it refused needn’t be taken back', () => {
  const said = vi.spyOn(toasts, 'showToastWidget').mockReturnValue(undefined as never);
  for (let line = 0; line < 20; line++) draw([0, line], [300, line]);
  expect([drawing.scrawlList.length, said.mock.calls.length]).toEqual([150, 6]);
  drawing.backOut();
  expect(drawing.scrawlList.length).toBeLessThan(150);
});

test('a template is drawn in this screen’s size, beside what a finger draws meanwhile', async () => {
  const [template] = drawing.templates;
  if (!template) throw new Error('no template');
  draw([0, 0]);
  drawing.addTemplate(template);
  await vi.advanceTimersByTimeAsync(1000);
  draw([0, 0], [30, 0]);
  await vi.advanceTimersByTimeAsync(950);
  expect(drawing.scrawlList.length).toBe(41);
  await vi.advanceTimersByTimeAsync(1000);
  expect(drawing.scrawlList.length).toBe(42);
  expect(places()[39]).toEqual([Math.round(screen.width / 2), Math.round((39 * screen.height) / 200)]);
  drawing.backOut();
  expect(drawing.scrawlList.length).toBe(40);
  drawing.backOut();
  expect(drawing.scrawlList.length).toBe(0);
});

test('nothing is left of a template that was cut off', async () => {
  const [template] = drawing.templates;
  if (!template) throw new Error('no template');
  drawing.addTemplate(template);
  await vi.advanceTimersByTimeAsync(500);
  drawing.addTemplate(template);
  await vi.advanceTimersByTimeAsync(500);
  drawing.cleanScrawl();
  await vi.advanceTimersByTimeAsync(5000);
  draw([0, 0]);
  drawing.backOut();
  expect(drawing.scrawlList.length).toBe(0);
});
