/*
 * Picks at most one banner for the top of the conversations and takes it away once it is closed or
 * its reason is gone. `choose` asks the conditions in the order they are written and keeps the
 * name of the first that holds; `banner` gives that name out unless it is in the set of closed
 * ones. A click on close, a refused dialog and a granted permission all end in `#hide`, which
 * fills that set and redraws.
 */
import { maidianApi } from '#/api/maidian';
import { userAction } from '#/api/user_action';
import { Controller } from '#/base/controller';
import { Logger } from '#/base/logger';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { duvArurConfig } from '#/control/config/duvarur_config';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import {
  trackNotificationBannerShow,
  trackNotificationBannerShowClick,
  trackNotificationPopupClick,
  trackNotificationPopupClose,
  trackNotificationPopupShow,
} from '#/control/track/track_notifications';
import { vipOffer } from '#/features/wallet/vip_offer';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { permissions } from '#/platform/device/permissions';
import { hostPlatform } from '#/platform/host';
import { TesMarVideoCallPermission } from '#/plugins/tesmar_videocall/tesmar_videocall';
import { getSocialPageOpenVipTag, setSocialPageOpenVipTag } from '#/utils/prefs/chat';

/** The banners that can stand above the conversations, and when. The first whose condition holds is shown. */
const conditions = {
  /** The WeChat contact for matchmakers. */
  wechat: async () =>
    config.openMiniProgramConfig &&
    me()?.role === 1 &&
    (await userAction.doGetBindData()).read(({ status }) => status === 1),
  // The remote switch comes first, so the device is not asked about the permission while the
  // banner is switched off.
  floatWindow: async () =>
    config.isShowFloatWindowPermissionBanner &&
    (await TesMarVideoCallPermission.canBeRequested()) &&
    !(await TesMarVideoCallPermission.checkFloatPermission()),
  svipOffer: () => me()?.gender === Gender.male && duvArurConfig.isPolicyThirdUser === 1 && !isSvip() && hasOffer(),
  vip() {
    const isWanted = config.imHintOpenVip && isAndroid() && me()?.role === 0 && !getSocialPageOpenVipTag(today());
    if (!isWanted || isSvip() || duvArurConfig.isPrepaidSvip) return false;
    // Asking this condition already reports a visit, so it may run only when the banner is about
    // to be chosen.
    maidianApi.upload('vip_banner_sixtypercentdiscount_baoguang', 'visit');
    return true;
  },
  async notices() {
    if (!isAndroid()) return false;
    const isGranted = await areNoticesAllowed();
    // Reported with either answer, also when the permission is there and no banner follows.
    trackNotificationBannerShow(isGranted);
    if (!isGranted) maidianApi.upload('vip_banner_firstmonth_discount_baoguang', 'visit');
    return !isGranted;
  },
} satisfies Record<string, () => unknown>;

export type MessageBanner = keyof typeof conditions;

const config = DorvZTConfigManager.instance;
/**
 * A function, so that each condition sees the user who is logged on at that moment, or undefined.
 */
const me = () => Dadavav.instance.currentLogonUser;
const isSvip = () => me()?.vipInfo?.svip?.status === 1;
const isAndroid = () => hostPlatform() === 'android';
const areNoticesAllowed = async () => (await permissions.status('notifications')) === 'granted';

/** The title of each offer, by its number in `activityType`. */
export const SVIP_OFFERS: Record<number, string | undefined> = {
  2: 'SVIP首月特惠',
  3: 'SVIP限时半价',
  4: 'SVIP限时折扣',
  5: 'SVIP周卡特惠',
  6: 'SVIP专享特惠',
};
/**
 * A number without a title counts as no offer: 2 gives true, while 1 or 7 finds undefined and
 * gives false.
 */
const hasOffer = () => !!SVIP_OFFERS[vipOffer.activityType];

/** The day as it is stored: 2024-3-5. */
function today(): string {
  const now = new Date();
  // `getMonth` counts from 0, so March is 2 and becomes 3. The `vip` condition and `close` both
  // take the day from here and so agree on its form.
  return [now.getFullYear(), now.getMonth() + 1, now.getDate()].join('-');
}

/** The one banner above the conversations. A closed one stays away until the logout. */
export class MessageBannerController extends Controller {
  /**
   * Keeps its name after a close; `banner` is what hides it.
   */
  #chosen: MessageBanner | undefined;
  readonly #closed = new Set<MessageBanner>();

  override onInit() {
    // The user may come back from the settings with notifications allowed.
    this.listen('app_lifecycle_resumed', () => void this.#lookAtNotices());
    this.atClose(TesMarVideoCallPermission.onAnswer((isGranted) => isGranted && this.#hide('floatWindow')));
  }

  get banner(): MessageBanner | undefined {
    return this.#chosen && !this.#closed.has(this.#chosen) ? this.#chosen : undefined;
  }

  /** Called by each list of conversations that opens. */
  async choose() {
    let chosen: MessageBanner | undefined;
    // The loop runs to its end, but `!chosen` keeps later conditions from being called, and with
    // them their reports.
    for (const [name, holds] of Object.entries(conditions) as [MessageBanner, () => unknown][])
      if (!chosen && (await holds())) chosen = name;
    this.#chosen = chosen;
    this.update();
  }

  close(banner: MessageBanner) {
    // The `vip` condition looks at this tag, so the day is noted in addition to the closed set.
    if (banner === 'vip') setSocialPageOpenVipTag(today());
    this.#hide(banner);
  }

  /** Leads to the settings where the user can allow notifications. */
  async handleClickOpenMessageNotice() {
    trackNotificationBannerShowClick();
    if (await areNoticesAllowed()) return;
    trackNotificationPopupShow();
    const [why, button] = isAndroid() ? ['请在设置中开启通知选项', '前往设置'] : ['需要开启通知提醒', '立即开启'];
    const content = `为了获得更好的体验，${why}`;
    if (!(await showConfirmDialog({ title: '权限设置提醒', content, confirmText: button }))) {
      trackNotificationPopupClose();
      Logger.info('user cancel go to setting');
      return this.#hide('notices');
    }
    trackNotificationPopupClick();
    const [status] = await permissions.request('notifications');
    // When the request isn't granted, the banner stays while the settings open; `#lookAtNotices`
    // hides it after the return.
    if (status === 'granted') this.#hide('notices');
    else await permissions.openSettings();
  }

  async #lookAtNotices() {
    if (this.banner === 'notices' && (await areNoticesAllowed())) this.#hide('notices');
  }

  #hide(banner: MessageBanner) {
    this.#closed.add(banner);
    this.update();
  }
}
