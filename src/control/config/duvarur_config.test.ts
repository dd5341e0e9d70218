/*
 * Runs server answers through the shared pendant configuration and checks what is applied, kept or
 * reset. A full answer is loaded before each test, so a test begins with known values and one
 * refresh event already counted. Further answers then change that state, and a condensed view of
 * it is compared with the expected one. The logout routine afterwards brings the shared object
 * back to its defaults.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { Fetcher } from '#/api/fetcher';
import { emiter } from '#/base/events';
import { Logger } from '#/base/logger';
import { PrivacyGlobalManager } from '#/control/home_tabs';
import { duvArurConfig } from './duvarur_config';

/**
 * Without data the answer still holds an empty map, so a failing code is what stops a load here,
 * not absent data.
 */
const load = (data?: object, code = 0) => {
  vi.spyOn(Fetcher.apiBase, 'doGet').mockResolvedValue(new ApiResponse(code, '', { ...data }));
  return duvArurConfig.getConfig();
};
const refreshed = vi.fn();
// The listener is added before loading, so this load accounts for one of the calls the tests
// count.
beforeEach(async () => {
  emiter.on('refresh_index_page', refreshed);
  await load({
    activity_list: [{ title: 'a' }, { title: 'b' }, { title: 'b' }],
    main_page_group: [[], [{ name: '设置' }], null],
    close_personal_rec: 1,
    matchmaker_evaluation: { shield: 0 },
    index_top_entrance: [{ title: '活动' }],
    private_auto_invite_config: { female: [{ min: 1 }] },
    vip_config: { has_bought: 1, preferential_price: 1290, is_policy_third_user: 2 },
    link_pop_window: 1,
    date_card_contact_limit: 3,
    high_value: 1,
  });
});
afterEach(() => {
  emiter.off('refresh_index_page', refreshed);
  refreshed.mockClear();
  duvArurConfig.clearAllDuvarurConfig();
});

/**
 * The rest of a destructured object holds own properties only. The evaluation flag is a getter of
 * the class, so it has to be read from the object itself.
 */
const state = () => {
  const { activityList, minePageItems, indexTopEntranceDataList, privateAutoInviteConfig, ...rest } = duvArurConfig;
  return {
    pendants: activityList.map(({ title }) => title).join(''),
    groups: minePageItems.map((group) => group.length),
    entrances: indexTopEntranceDataList.length,
    invites: privateAutoInviteConfig.female?.length,
    evaluation: duvArurConfig.isShowMatchmakerEvaluation,
    flags: [rest.useNewLinkPopWindow, rest.dateCardContactLimit, rest.isHighValueUser],
    recommends: PrivacyGlobalManager.instance.privacyState,
    price: rest.svipFirstRechargePrice,
  };
};
const told = {
  pendants: 'abb',
  groups: [0, 1, 0],
  entrances: 1,
  invites: 1,
  evaluation: true,
  flags: [true, 3, true],
  recommends: 'close',
  price: 12.9,
};

test('takes in what an answer tells, and keeps most of what it leaves out', async () => {
  expect(state()).toEqual(told);
  expect(duvArurConfig).toMatchObject({ isPrepaidSvip: true, isPolicyThirdUser: 2 });
  // An empty evaluation is skipped and the old one stays, but an empty VIP map is read with its
  // defaults: 100 hundredths give a price of 1. The missing link, limit and high-value fields fall
  // back to false, 0 and false.
  expect(await load({ activity_list: [], matchmaker_evaluation: {}, vip_config: {} })).toBe(true);
  expect(state()).toEqual({ ...told, pendants: '', flags: [false, 0, false], recommends: 'open', price: 1 });
  expect(refreshed).toHaveBeenCalledTimes(2);
});

test('an answer that can’t be read changes nothing from there on, a failed one nothing at all', async () => {
  const failed = vi.spyOn(Logger, 'error');
  // The pendants are read first, so the error comes before the missing privacy choice could turn
  // "close" into "open".
  expect(await load({ activity_list: 'many' })).toBe(false);
  expect(failed).toHaveBeenCalledWith(expect.stringMatching(/^duvarur config api response error: .*a list/));
  expect(state()).toEqual(told);
  expect(await load({}, 500)).toBe(false);
  expect(state()).toEqual(told);
  expect(refreshed).toHaveBeenCalledTimes(1);
});

test('one pendant goes by its title, everything at the logout', () => {
  // The empty title and the unknown "c" remove nothing, and "b" removes one of its two pendants:
  // "abb" becomes "ab".
  for (const title of ['', 'c', 'b']) duvArurConfig.clearDuvarurListByTitle(title);
  expect(state().pendants).toBe('ab');
  duvArurConfig.clearAllDuvarurConfig();
  expect(state()).toMatchObject({
    pendants: '',
    entrances: 0,
    evaluation: false,
    flags: [false, 0, false],
    recommends: 'open',
    price: 9.9,
  });
  expect(duvArurConfig).toMatchObject({ isPrepaidSvip: false, isPolicyThirdUser: 0 });
});
