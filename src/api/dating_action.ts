import { at, everyOf, given, initially, int, record } from '#/base/record';
import { Dadavav } from '#/model/dadavav';
import { DatingBanner, DatingTagModel, SevenKind } from '#/model/dating_hall';
import { RoomInfo } from '#/model/room';
import type { ApiResponse } from './api_common';
import { sources } from './fetcher';
import { bit, filled, get, given as ifGiven, post, session, sid } from './request';

const PAGE = 20;

/** A page of rooms. */
export class DatingQueryResponse extends record({
  errorCode: given(0),
  errorMsg: given<string | undefined>(),
  roomList: everyOf(() => RoomInfo),
  /** How many rooms the server sent, with those that can't be shown: the next page begins after them. */
  received: given(0),
  /** Goes with the request for the next page. */
  timestamp: initially(0, int()),
  bannerList: at(
    'banner_data',
    everyOf(() => DatingBanner),
  ),
  hasMore: initially(1, int()),
  tagList: at(
    'dating_cofing',
    everyOf(() => DatingTagModel),
  ),
  tabsList: at(
    'tab_list',
    everyOf(() => SevenKind),
  ),
  currentTab: at('tab_current', int(0)),
}) {}

export interface Refresh {
  pullRefresh?: number;
  refreshFlag?: number;
  timestamp?: number;
}

/** The rooms of the dating hall, tab by tab. A `timestamp` is that of the page before. */
export const datingAction = {
  doGetList: (start: number, ages: string, area: string, { timestamp, ...refresh }: Refresh = {}) =>
    rooms(
      post('/api/play/index', {
        start,
        size: PAGE,
        close_personal_rec: bit(!sources.isPersonalised()),
        lc: Dadavav.instance.cv,
        screen_locations: filled(area),
        screen_ages: filled(ages),
        session,
        timestamp: ifGiven(timestamp),
        refresh_flag: refresh.refreshFlag ?? 0,
        pull_refresh: refresh.pullRefresh ?? 0,
      }),
    ),

  doGetPrivateList: (start: number, pullRefresh: number, refreshFlag: number, timestamp?: number) =>
    rooms(
      get('/api/dating/privete_room', {
        start,
        size: PAGE,
        lc: Dadavav.instance.cv,
        session,
        timestamp: ifGiven(timestamp),
        refresh_flag: refreshFlag,
        pull_refresh: pullRefresh,
      }),
    ),

  doGetSevenFriendList: (
    start: number,
    refreshFlag: number,
    { pullRefresh = 0, selectTab = 0, timestamp }: Omit<Refresh, 'refreshFlag'> & { selectTab?: number } = {},
  ) =>
    rooms(
      post('/api/play/seven_room', {
        start,
        size: PAGE,
        timestamp: ifGiven(timestamp),
        refresh_flag: refreshFlag,
        pull_refresh: pullRefresh,
        room_type: selectTab,
      }),
    ),

  doGetChatRoomList: (start: number, pullRefresh: number, refreshFlag: number, timestamp?: number) =>
    rooms(
      get('/api/play/chat_room_index', {
        start,
        size: PAGE,
        timestamp: ifGiven(timestamp),
        refresh_flag: refreshFlag,
        pull_refresh: pullRefresh,
      }),
    ),

  /** The chat rooms of people whom the user knows. */
  getChatUserAndRoom: (size: number, start: number, { timestamp }: { timestamp?: number } = {}) =>
    get('/api/play/relation_room', { size, start, timestamp: ifGiven(timestamp) }),

  /** Who spends the most in private rooms, this week or today. */
  getSpenderRanking: (time_type: 'week' | 'day') =>
    get('/api/user/activity/private/consume/list', { sid, time_offset: 0, time_type }),

  /** Whether the user has a chat room already. */
  getMyRoomInfo: () => get('/api/room/room_exist', { room_type: 'ROOMCHAT' }),

  /** The free time in private rooms that is left. */
  fetchSurplusCountData: () => get('/api/room/free_private_time'),
};

async function rooms(request: Promise<ApiResponse>): Promise<DatingQueryResponse> {
  const answer = await request;
  const { errorCode, errorMsg, data } = answer;
  const page = answer.read((json) => {
    const received = (json.room_list as unknown[] | null)?.length ?? 0;
    return DatingQueryResponse.fromJson(json, { errorMsg, received });
  });
  if (!page) return new DatingQueryResponse({ errorCode: errorCode || (data ? -1 : 0), errorMsg });
  page.roomList = page.roomList.filter(({ creator }) => creator);
  return page;
}
