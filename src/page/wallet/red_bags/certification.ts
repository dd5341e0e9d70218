import { jumpUtil } from '#/components/open_person';
import type { UserInfo } from '#/model/user';
import { profitRealNameAuth } from '#/utils/prefs/wallet';
import type { Condition } from './red_bag_state';

/** The condition that the user's name is certified. `withFace`: the face, too; the certification centre does both. */
export const certification = (me: UserInfo | undefined, isMet: boolean, withFace = false): Condition => ({
  title: withFace ? '真人实名认证' : '实名认证',
  icon: 'images/profit_wallet_auth.png',
  isMet,
  status: isMet ? '已认证' : me && '未认证',
  seen: profitRealNameAuth,
  meet: () => (withFace ? jumpUtil.jumpToCertifyPage() : jumpUtil.jumpToAttestPage({ defalut_page: 0 })),
});
