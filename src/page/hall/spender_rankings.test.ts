/*
 * Tests that the banners pair each ranking with its own link when one is missing, and that
 * remaining seconds turn into the right text.
 */
import { expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { datingAction } from '#/api/dating_action';
import { ztAction } from '#/api/dorv_zt_action';
import { timeText } from './ranking_banners';
import { SpenderRankings } from './spender_rankings';

const links = ['week', 'day'].map((url) => ({ url }));
/**
 * A kind without an end time is answered with an empty object, as if it had no ranking.
 */
const tell = (ends: { week?: number; day?: number }) => {
  const configs = [{ key: 'banner_rich_list', onoff: 1, link_list: links }];
  vi.spyOn(ztAction, 'doGetDynConfigByKey').mockResolvedValue(new ApiResponse(0, '', { configs }) as never);
  return vi
    .spyOn(datingAction, 'getSpenderRanking')
    .mockImplementation(async (type) => new ApiResponse(0, '', ends[type] ? { end_time: ends[type], list: [] } : {}));
};

test("today's ranking keeps its name and its page where that of the week is missing", async () => {
  tell({ day: 9 });
  const rankings = new SpenderRankings().begin();
  await rankings.load();
  expect(rankings.banners).toMatchObject([{ title: '日榜', link: { url: 'day' } }]);
});

// 284709 seconds are 3 days (259200) and 25509 seconds, which are 7 hours, 5 minutes and 9
// seconds.
test.each<[number, boolean, string]>([
  [284_709, true, '3天07:05:09'],
  [0, true, '0天00:00:00'],
  [25_509, false, '07:05:09'],
])('%i seconds', (left, hasDays, text) => {
  expect(timeText(left, hasDays)).toBe(text);
});
