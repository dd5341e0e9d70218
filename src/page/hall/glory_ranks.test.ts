import { afterEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { giftAction } from '#/api/gift_action';
import { emiter } from '#/base/events';
import { UserConfigManager } from '#/control/config/user_config_manager';
import { UserConfigModel } from '#/model/user_config';
import { GloryRanks } from './glory_ranks';

afterEach(() => UserConfigManager.instance.reset());

test("the week's ranks are loaded only for users who see them, also if the server tells late who does", async () => {
  const data = { begin_time: 1772323200, end_time: 1772841600, level_one: [{ uid: 5 }, { uid: 0 }] };
  const ask = vi.spyOn(giftAction, 'doGetGloryRankList').mockResolvedValue(new ApiResponse(0, '', data));
  const ranks = new GloryRanks().begin();
  const tell = (showWeekBanner: boolean) => {
    UserConfigManager.instance.userConfigModel = new UserConfigModel({ showWeekBanner });
    emiter.emit('home_config_told');
  };
  tell(false);
  emiter.emit('get-glory-list-data');
  expect(ask).not.toHaveBeenCalled();
  tell(true);
  await vi.waitFor(() => expect(ranks.levels?.map((users) => users.map(({ uid }) => uid))).toEqual([[5], [], []]));
  expect(ranks.period).toMatch(/^活动时间：\d+月\d+日-\d+月\d+日$/);
  ranks.end();
});
