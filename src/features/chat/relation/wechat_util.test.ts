import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { maidianApi } from '#/api/maidian';
import { userAction } from '#/api/user_action';
import * as dialogs from '#/components/dialog/confirm_dialog';
import { settings } from '#/config/settings';
import '#/features/links/paths'; // loaded with the first link otherwise
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { IntimacyInfo } from '#/model/user_details';
import { wechat } from '#/platform/vendor/wechat';
import * as toasts from '#/utils/toast/toast_util';
import { showWechatNumber } from './wechat_number';
import { WechatUtil } from './wechat_util';

vi.mock('./wechat_number', () => ({ showWechatNumber: vi.fn() }));

const target = new UserInfo({ id: 8 });

beforeEach(() => {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, session: 'a b', authStage: 2 });
  vi.spyOn(toasts, 'showToastWidget').mockReturnValue();
  vi.spyOn(dialogs, 'showConfirmDialog').mockResolvedValue(false);
  vi.spyOn(maidianApi, 'upload').mockReturnValue();
  vi.mocked(showWechatNumber).mockClear();
});
afterEach(() => {
  Dadavav.instance.currentLogonUser = undefined;
});

const LEVEL = '恋爱段位达到Lv4心有沐禾解锁交换微信';
const [BLOCK, CLICK] = ['wechat_exchange_block', 'wechat_exchange_click'];

test.each<
  [
    string,
    level: number,
    isClose: boolean | undefined,
    stage: number | undefined,
    asked: number,
    told: unknown[],
    events: string[],
  ]
>([
  ['too little love', 3, true, 4, 0, [LEVEL], [BLOCK, CLICK]],
  ['no friendship', 4, false, 4, 0, ['成为密友才能交换微信哦'], [BLOCK]],
  ['a friendship of which nobody has told', 4, undefined, 4, 0, ['网络异常，请稍后重试'], []],
  ['no certificate', 4, true, 2, 0, [], [BLOCK, CLICK]],
  ['a server that is silent', 4, true, undefined, 0, ['网络异常，请稍后重试'], []],
  ['all of it', 4, true, 4, 1, [], [CLICK]],
])('asking for a WeChat number with %s', async (_, level, isCloseFriend, stage, asked, told, events) => {
  const now = stage === undefined ? undefined : new UserInfo({ id: 7, authStage: stage });
  vi.spyOn(userAction, 'doGetCurrentUserInfo').mockResolvedValue(now);
  const intimacy = new IntimacyInfo({ level });
  await WechatUtil.handleGetWechatBtnTap({ intimacy, target, isCloseFriend, enter: 'function' });
  expect(showWechatNumber).toHaveBeenCalledTimes(asked);
  expect(vi.mocked(toasts.showToastWidget).mock.calls.flat()).toEqual(told);
  expect(vi.mocked(maidianApi.upload).mock.calls.map(([event]) => event)).toEqual(events);
  expect(dialogs.showConfirmDialog).toHaveBeenCalledTimes(stage === 2 ? 1 : 0);
});

test('the mini program gets the user’s id and the page', async () => {
  const open = vi.spyOn(wechat, 'openMiniProgram').mockResolvedValue(true);
  await WechatUtil.handleJumpToMiniProgram('wallet');
  await vi.waitFor(() => expect(maidianApi.upload).toHaveBeenCalled());
  expect(open.mock.calls).toEqual([[settings.miniProgram, '/pages/docking/index?uid=7&sid=a+b', 0]]);
  expect(vi.mocked(maidianApi.upload).mock.calls[0]?.slice(0, 3)).toEqual([
    'add_operator',
    'click',
    { enter: 'wallet' },
  ]);
});
