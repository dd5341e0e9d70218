import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ztAction } from '#/api/dorv_zt_action';
import { Fetcher } from '#/api/fetcher';
import { maidianApi } from '#/api/maidian';
import { provideEvents, provideMethods } from '#/platform/channel';
import { HuaweiMarketChannelPlugin } from '#/plugins/install_channel/install_channel';
import { initShuzilm } from './device_ids';

let tell: (event: unknown) => void;
let found: () => string;
let asked = 0;
const uploaded: string[] = [];

beforeEach(() => {
  vi.useFakeTimers();
  Fetcher.smid = '';
  asked = 0;
  uploaded.length = 0;
  HuaweiMarketChannelPlugin.hasReportMarketTrackId = false;
  vi.spyOn(ztAction, 'updateLogId').mockResolvedValue();
  vi.spyOn(maidianApi, 'upload').mockImplementation((event) => void uploaded.push(event));
  provideEvents('com.tesmar.morva/shuzilmEvent', (send) => {
    tell = send;
    return () => {};
  });
  provideMethods('com.tesmar.morva/shuzilm', () => ({
    init() {},
    getOaid: () => 'o',
    getSmid() {
      asked++;
      return found();
    },
  }));
  provideMethods('com.tesmar.morva/huawei_market_channel', () => ({ getMarketTrackId: () => 'campaign' }));
});
afterEach(() => {
  Fetcher.smid = '';
  Fetcher.oaid_sm = '';
});

test.each([
  { what: 'none', answer: () => '' },
  {
    what: 'an error',
    answer: () => {
      throw new Error('busy');
    },
  },
])('a phone that gives $what is asked four times', async ({ answer }) => {
  found = answer;
  void initShuzilm();
  const counts: number[] = [];
  for (const pause of [0, 2000, 5000, 10_000, 60_000]) {
    await vi.advanceTimersByTimeAsync(pause);
    counts.push(asked);
  }
  expect(counts).toEqual([1, 2, 3, 4, 4]);
});

test('an id that comes by itself ends the questions; its campaign is reported once', async () => {
  found = () => '';
  void initShuzilm();
  await vi.advanceTimersByTimeAsync(500);
  for (const event of ['{', '{"oaid":"x"}', '{"smid":"phone"}', '{"smid":"phone"}', '{"smid":"other"}']) tell(event);
  await vi.advanceTimersByTimeAsync(60_000);
  expect([asked, Fetcher.smid, Fetcher.oaid_sm]).toEqual([1, 'other', 'x']);
  expect(uploaded.filter((event) => event === 'huawei_virtual_channel')).toHaveLength(1);
});
