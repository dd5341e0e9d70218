import { maidianApi } from '#/api/maidian';
import { userAction } from '#/api/user_action';
import { Controller } from '#/base/controller';
import { Logger } from '#/base/logger';
import { here } from '#/base/navigation';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import {
  trackNotificationBannerShow,
  trackNotificationBannerShowClick,
  trackNotificationPopupClick,
  trackNotificationPopupClose,
  trackNotificationPopupShow,
} from '#/control/track/track_notifications';
import { untilAnswered } from '#/control/until_told';
import { thisLogin } from '#/features/login/this_login';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { permissions } from '#/platform/device/permissions';
import { hostPlatform } from '#/platform/host';
import { TesMarVideoCallPermission } from '#/plugins/tesmar_videocall/tesmar_videocall';
import { attempt } from '#/utils/attempt';
import { getSocialPageOpenVipTag, setSocialPageOpenVipTag } from '#/utils/prefs/chat';

/** What can be offered above the conversations, the first that has a reason. */
const reasons = {
  /** Matchmakers have somebody to turn to. */
  wechat: async () =>
    config.openMiniProgramConfig &&
    me()?.role === 1 &&
    (await untilAnswered(thisLogin(), userAction.doGetBindData))?.data?.status === 1,
  floatWindow: async () =>
    config.isShowFloatWindowPermissionBanner &&
    (await TesMarVideoCallPermission.canBeRequested()) &&
    !(await TesMarVideoCallPermission.checkFloatPermission()),
  svipOffer: () => me()?.gender === Gender.male && Dadavav.instance.isPolicyThirdUser === 1 && !isSvip() && hasOffer(),
  vip() {
    const isWanted = config.imHintOpenVip && isAndroid() && me()?.role === 0 && !getSocialPageOpenVipTag(today());
    if (!isWanted || isSvip() || Dadavav.instance.isPrepaidSvip) return false;
    maidianApi.upload('vip_banner_sixtypercentdiscount_baoguang', 'visit');
    return true;
  },
  async notices() {
    if (!isAndroid()) return false;
    const isGranted = await areNoticesAllowed();
    trackNotificationBannerShow(isGranted);
    if (!isGranted) maidianApi.upload('vip_banner_firstmonth_discount_baoguang', 'visit');
    return !isGranted;
  },
} satisfies Record<string, () => unknown>;

export type MessageBanner = keyof typeof reasons;

const config = DorvZTConfigManager.instance;
const me = () => Dadavav.instance.currentLogonUser;
const isSvip = () => me()?.vipInfo?.svip?.status === 1;
const isAndroid = () => hostPlatform() === 'android';
const areNoticesAllowed = async () => (await permissions.status('notifications')) === 'granted';

/** By the number of the offer that the server makes the user at the moment. */
export const SVIP_OFFERS: Record<number, string | undefined> = {
  2: 'SVIP首月特惠',
  3: 'SVIP限时半价',
  4: 'SVIP限时折扣',
  5: 'SVIP周卡特惠',
  6: 'SVIP专享特惠',
};
const hasOffer = () => !!SVIP_OFFERS[Dadavav.instance.activityType];

/** The day as it is stored: 2024-3-5. */
function today(): string {
  const now = new Date();
  return [now.getFullYear(), now.getMonth() + 1, now.getDate()].join('-');
}

/** The one banner above the conversations. What the user has closed stays away until he logs in again. */
export class MessageBannerController extends Controller {
  #chosen: MessageBanner | undefined;
  #choices = 0;
  readonly #closed = new Set<MessageBanner>();

  override onInit() {
    this.listen('app_lifecycle_resumed', () => void this.#lookAtNotices());
    this.listen('vip_status_changed', () => void this.choose()); // nobody is offered what he has just bought
    this.listen('home_config_told', () => void this.choose()); // with a slow server only now
    this.atClose(TesMarVideoCallPermission.onAnswer((isGranted) => isGranted && this.#hide('floatWindow')));
  }

  get banner(): MessageBanner | undefined {
    return this.#chosen && !this.#closed.has(this.#chosen) ? this.#chosen : undefined;
  }

  /** For each list that is opened. */
  async choose() {
    const choice = ++this.#choices;
    for (const [name, hasReason] of Object.entries(reasons) as [MessageBanner, () => unknown][]) {
      let isChosen = false;
      await attempt(`banner ${name}`, async () => {
        isChosen = !!(await hasReason());
      });
      if (this.closed || choice !== this.#choices) return;
      this.#chosen = isChosen ? name : undefined;
      if (isChosen) break;
    }
    this.update();
  }

  close(banner: MessageBanner) {
    if (banner === 'vip') setSocialPageOpenVipTag(today());
    this.#hide(banner);
  }

  /** Leads to where the user can allow notices. */
  async handleClickOpenMessageNotice() {
    trackNotificationBannerShowClick();
    const isHere = here();
    if (await areNoticesAllowed()) return this.#hide('notices');
    if (!isHere()) return;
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
