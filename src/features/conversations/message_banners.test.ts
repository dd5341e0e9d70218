import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { userAction } from '#/api/user_action';
import { registry } from '#/base/controller';
import { emiter } from '#/base/events';
import * as dialogs from '#/components/dialog/confirm_dialog';
import { duvArurConfig } from '#/control/config/duvarur_config';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { forgetVipOffer, vipOffer } from '#/features/wallet/vip_offer';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { UserInfo } from '#/model/user';
import { permissions } from '#/platform/device/permissions';
import * as host from '#/platform/host';
import { TesMarVideoCallPermission } from '#/plugins/tesmar_videocall/tesmar_videocall';
import { type MessageBanner, MessageBannerController } from './message_banners';

const config = DorvZTConfigManager.instance;
const app = Dadavav.instance;

beforeEach(() => {
  vi.spyOn(host, 'hostPlatform').mockReturnValue('android');
  vi.spyOn(TesMarVideoCallPermission, 'canBeRequested').mockResolvedValue(false);
  vi.spyOn(TesMarVideoCallPermission, 'checkFloatPermission').mockResolvedValue(false);
  vi.spyOn(userAction, 'doGetBindData').mockResolvedValue(new ApiResponse(0, '', { status: 1 }));
  vi.spyOn(permissions, 'status').mockResolvedValue('denied');
  Object.assign(config, { openMiniProgramConfig: true, isShowFloatWindowPermissionBanner: true, imHintOpenVip: true });
});
afterEach(() => {
  registry.clear();
  app.currentLogonUser = undefined;
  duvArurConfig.clearAllDuvarurConfig();
  forgetVipOffer();
});

const man = { id: 7, gender: Gender.male, role: 0 };
const svip = { vip_info: { svip: { status: 1 } } };

const offer = (activityType: number) => {
  duvArurConfig.isPolicyThirdUser = 1;
  vipOffer.activityType = activityType;
};

async function chosen(user: object = man) {
  app.currentLogonUser = UserInfo.fromJson(user);
  const banners = registry.put(new MessageBannerController());
  await banners.choose();
  return banners;
}

test.each<[who: string, user: object, set: () => unknown, banner: MessageBanner | undefined]>([
  ['a matchmaker', { ...man, role: 1 }, () => {}, 'wechat'],
  [
    'a matchmaker who has her contact',
    { ...man, role: 1 },
    () => Object.assign(config, { openMiniProgramConfig: false }),
    'notices',
  ],
  [
    'where windows over other apps can be allowed',
    man,
    () => vi.mocked(TesMarVideoCallPermission.canBeRequested).mockResolvedValue(true),
    'floatWindow',
  ],
  ['a man with an offer', man, () => offer(4), 'svipOffer'],
  ['… of a kind that has no banner', man, () => offer(1), 'vip'],
  ['a member', { ...man, ...svip }, () => offer(4), 'notices'],
  [
    'a member who gets notices',
    { ...man, ...svip },
    () => vi.mocked(permissions.status).mockResolvedValue('granted'),
    undefined,
  ],
  ['an iPhone', man, () => vi.mocked(host.hostPlatform).mockReturnValue('ios'), undefined],
])('%s', async (_, user, set, banner) => {
  set();
  expect((await chosen(user)).banner).toBe(banner);
});

test('a closed banner stays away, the one for VIP until the next day', async () => {
  const banners = await chosen({ ...man, id: 8 });
  banners.close('vip');
  expect(banners.banner).toBeUndefined();
  registry.clear();
  expect((await chosen({ ...man, id: 8 })).banner).toBe('notices');
});

test('the banner for notifications goes once the user has allowed them in the settings', async () => {
  const banners = await chosen({ ...man, ...svip });
  vi.spyOn(dialogs, 'showConfirmDialog').mockResolvedValue(true);
  vi.spyOn(permissions, 'request').mockResolvedValue(['never_ask_again']);
  const settings = vi.spyOn(permissions, 'openSettings').mockResolvedValue();
  await banners.handleClickOpenMessageNotice();
  expect([settings.mock.calls.length, banners.banner]).toEqual([1, 'notices']);
  vi.mocked(permissions.status).mockResolvedValue('granted');
  emiter.emit('app_lifecycle_resumed');
  await vi.waitFor(() => expect(banners.banner).toBeUndefined());
});
