import { HideInfo } from '#/model/user_details';
import { get, own, post, sid } from './request';

export const nobleAction = {
  /** Until when the user holds a rank of nobility. */
  doGetNoble: (noble: number) => get('/api/noble/tab', { sid, noble: own(() => noble) }),

  /** Switches off invitations to the mic. */
  async doSetHide(): Promise<boolean> {
    const { errorCode } = await post('/api/noble/hide', { hide_invite_pop: 1 });
    return errorCode === 0;
  },

  /** What a user hides from others. */
  async doGetHideInfo(uid: number): Promise<HideInfo | undefined> {
    const answer = await get('/api/noble/get_hide', { uid });
    return answer.read((data) => HideInfo.fromJson(data));
  },
};
