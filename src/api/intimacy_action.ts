import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import type { UserInfo } from '#/model/user';
import { ApiResponse } from './api_common';
import { get, post, sid } from './request';

/** How close a woman and a man are. Two users of the same gender are no pair: then nothing is sent. */
export const intimacyAction = {
  async doGetIntimacyInfo(other: UserInfo) {
    const me = partnerOf(other);
    if (!me) return null;
    const [female, male] = me.gender === Gender.female ? [me, other] : [other, me];
    return get('/api/user/affinity/get', { sid, female_uid: female.id, male_uid: male.id });
  },

  async doBatchGetIntimacyInfo(others: readonly UserInfo[]): Promise<ApiResponse> {
    const pairs = others.flatMap((other) => pairWith(other) ?? []);
    const uids = pairs.map(({ female_uid, male_uid }) => ({ female_uid, male_uid }));
    return uids.length ? post('/api/user/affinity/list', { uids }) : new ApiResponse(0, '');
  },

  /** The animation of a new level has been shown. */
  async doSetIntimacyLevelAnimationPlayedState(other: UserInfo) {
    const pair = pairWith(other);
    return pair ? get('/api/user/affinity/play_animate', { sid, ...pair }) : null;
  },

  /** The number that the user left before. */
  async doGetWechatNumber() {
    return Dadavav.instance.currentLogonUser ? get('/api/user/affinity/get_wechat', { sid }) : null;
  },

  async doSaveWechatNumber(other: UserInfo, wechat: string) {
    const pair = pairWith(other);
    return pair ? post('/api/user/affinity/save_wechat', { ...pair, wechat }, { sid }) : null;
  },
};

function partnerOf(other: UserInfo): UserInfo | undefined {
  const me = Dadavav.instance.currentLogonUser;
  return me && me.gender !== other.gender ? me : undefined;
}

/** The other user's gender decides who is who, and who is named first. */
function pairWith(other: UserInfo) {
  const me = partnerOf(other);
  if (!me) return;
  return other.gender === Gender.female
    ? { female_uid: other.id, male_uid: me.id }
    : { male_uid: other.id, female_uid: me.id };
}
