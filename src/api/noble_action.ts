import { HideInfo } from '#/model/user_details';
import { get } from './request';

export const nobleAction = {
  /** What somebody hides from others. */
  async doGetHideInfo(uid: number): Promise<HideInfo | undefined> {
    const answer = await get('/api/noble/get_hide', { uid });
    return answer.read((data) => HideInfo.fromJson(data));
  },
};
