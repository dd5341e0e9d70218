import { at, everyOf, given, int, record } from '#/base/record';
import { BannerModel } from '#/model/entrance';
import { RecommendLiveRoom, type RoomInfo } from '#/model/room';
import { post, session, when } from './request';

const rooms = everyOf(() => RecommendLiveRoom);

export class RecommendResponse extends record({
  errorCode: given(0),
  errorMsg: given<string | undefined>(),
  roomList: at('list', rooms),
  bannerList: at(
    'banner_data',
    everyOf(() => BannerModel),
  ),
  showMinSize: int(),
  strangerRoomList: at('stranger_list', rooms),
  /** No answer came, or none that can be read. */
  isUnknown: given(false),
}) {}

export const recommendAction = {
  /** Recommended rooms. `source`: 1 in a room, 0 elsewhere. */
  async doGetRecommendList(
    source: number,
    { roomInfo, startup = 0 }: { roomInfo?: RoomInfo; startup?: number } = {},
  ): Promise<RecommendResponse> {
    const answer = await post('/api/room/user/recommend', {
      session,
      room_id: when(roomInfo, roomInfo?.roomId),
      source,
      startup,
    });
    const { errorCode, errorMsg } = answer;
    const told = answer.read((data) => RecommendResponse.fromJson(data, { errorMsg }));
    const isUnknown = answer.isUnknown || errorCode === 0;
    return told ?? new RecommendResponse({ errorCode: errorCode || -1, errorMsg, isUnknown, showMinSize: 0 });
  },

  /** Recommended users. `held`: how many are shown already. */
  doGetSocialRecommendUser: (size: number, page: number, held: number) =>
    post('/api/user/recommend/company', { session, size, page, total_recommend: held }),
};
