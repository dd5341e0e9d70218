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
}) {}

export const recommendAction = {
  /** Rooms for the user; `source` is 1 while he is in one. Nothing where the answer can't be read. */
  async doGetRecommendList(
    source: number,
    { roomInfo, startup = 0 }: { roomInfo?: RoomInfo; startup?: number } = {},
  ): Promise<RecommendResponse | undefined> {
    const answer = await post('/api/room/user/recommend', {
      session,
      room_id: when(roomInfo, roomInfo?.roomId),
      source,
      startup,
    });
    const { errorCode, errorMsg } = answer;
    if (errorCode !== 0) return new RecommendResponse({ errorCode, errorMsg, showMinSize: 0 });
    return answer.read((data) => RecommendResponse.fromJson(data, { errorMsg }));
  },

  /** People to talk to. `held`: how many are shown already. */
  doGetSocialRecommendUser: (size: number, page: number, held: number) =>
    post('/api/user/recommend/company', { session, size, page, total_recommend: held }),
};
