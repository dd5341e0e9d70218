import { get, session } from './request';

export const medalAction = {
  getMedalListByUid: (uid: number) => get('/api/user/activity/medal_list', { session, to_uid: uid }),
};
