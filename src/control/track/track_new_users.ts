import { click, me, visit } from './event';

// People whom the app recommends to new users in their first week.

type People = readonly number[];

const people = (ids: People) => (ids.length ? { uid: me().id, to_uid: JSON.stringify(ids) } : undefined);

export const traceLoginIntroduceFollowPopShow = visit('login_recommend_greet_pop_up', people);
export const traceLoginIntroduceFollowSayHi = click('login_like_hello', (ids: People) => ({
  ...people(ids),
  num: ids.length,
}));
export const traceLoginIntroduceFollowState = click('login_recommend_follow_all', (isAllFollow: boolean) => ({
  status: isAllFollow ? 1 : 0,
}));
export const traceLoginIntroduceJumpLiveRoom = click(
  'login_recommend_click_jump',
  (to_uid: number, room_type: string) => ({ type: 'live', to_uid, room_type }),
);
export const traceLoginIntroduceJumpUserDataPage = click('login_recommend_click_jump', (to_uid: number) => ({
  type: 'user_profile',
  to_uid,
}));
export const traceLoginIntroduceFollowClose = click('login_recommened_greet_close');
