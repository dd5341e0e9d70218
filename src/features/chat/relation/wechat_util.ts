import { toastNoAnswer } from '#/api/request';
import { userAction } from '#/api/user_action';
import { here } from '#/base/navigation';
import { withQuery } from '#/base/query';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { jumpUtil } from '#/components/open_person';
import { settings } from '#/config/settings';
import {
  trackWechatExchangeBlock,
  trackWechatExchangeClick,
  trackWechatExchangeNewsAgree,
} from '#/control/track/track_social';
import { CARD_CERTIFIED } from '#/features/certification/certificate';
import { router } from '#/features/links/router';
import { Dadavav } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import type { IntimacyInfo } from '#/model/user_details';
import { showToastWidget } from '#/utils/toast/toast_util';

/** What was tapped to exchange WeChat numbers: the chat's button, or a request of the other. */
export type Entry = 'function' | 'news';

/** Fields that the server hasn't answered yet are undefined. */
interface Exchange {
  intimacy?: IntimacyInfo;
  target: UserInfo;
  isCloseFriend?: boolean;
  enter: Entry;
}

/** The server's names for the views that ask. */
const ASKING: Record<Entry, string> = { function: 'ImScreen', news: 'Widget' };
const CLOSE_ENOUGH = 4;

export const WechatUtil = {
  /** Opens the app's own WeChat mini program with the user's session. */
  async handleJumpToMiniProgram(enter: 'im' | 'wallet' | 'host_center') {
    const { id, session } = Dadavav.instance.currentLogonUser ?? {};
    if (!id) return;
    const path = withQuery('/pages/docking/index', { uid: id, sid: session });
    const about = { user_name: settings.miniProgram, path, enter };
    await router.handlePushUri(withQuery('quelvar://com.tesmar.morva/launch_wechat_mini_program', about));
  },

  async handleShowRealNameCertificateDialog() {
    const isWilling = await showConfirmDialog({
      title: '真人实名认证',
      content: '为保证信息真实，请完成【真人实名认证】',
      confirmText: '立刻认证',
    });
    if (isWilling) await jumpUtil.jumpToCertifyPage();
  },

  /** Exchanging numbers takes intimacy level 4, close friendship and a real-name certificate. */
  async handleGetWechatBtnTap({ intimacy, target, isCloseFriend, enter }: Exchange) {
    const isPair = target.gender !== Dadavav.instance.currentLogonUser?.gender; // two of one gender have no intimacy level
    if (isCloseFriend === undefined || (isPair && !intimacy)) return toastNoAnswer();
    const track = () => (enter === 'function' ? trackWechatExchangeClick() : trackWechatExchangeNewsAgree(target.id));
    if ((intimacy?.level ?? 0) < CLOSE_ENOUGH) {
      refuse('level', '恋爱段位达到Lv4心有沐禾解锁交换微信');
      return track();
    }
    if (!isCloseFriend) return refuse('friend', '成为密友才能交换微信哦');

    const isHere = here();
    const isCertified = await isUserCertified(ASKING[enter]);
    if (isCertified === undefined) return toastNoAnswer();
    if (!isHere()) return;
    if (!isCertified) refuse('certification');
    track();
    if (isCertified) (await import('./wechat_number')).showWechatNumber(target, enter);
    else void WechatUtil.handleShowRealNameCertificateDialog();
  },
};

function refuse(reason: 'level' | 'friend' | 'certification', words?: string) {
  if (words) showToastWidget(words);
  trackWechatExchangeBlock(reason);
}

/** Asks the server if the app's own record says no. Undefined if it doesn't answer. */
async function isUserCertified(source: string): Promise<boolean | undefined> {
  const me = Dadavav.instance.currentLogonUser;
  if (!me?.session) return;
  if (me.authStage === CARD_CERTIFIED) return true;
  const now = await userAction.doGetCurrentUserInfo(me.session, source);
  if (!now) return;
  Dadavav.instance.changeUser((user) => {
    user.authStage = now.authStage;
  });
  return now.authStage === CARD_CERTIFIED;
}
