import { activityAction } from '#/api/activity_action';
import { maidianApi } from '#/api/maidian';
import { type GuardBoard, RoomLiveRankManager } from '#/features/ranks/live/live_ranks_feature';

const [OF_BROADCAST, OF_GAME] = [1, 2];

/** Who gave how much to users on the mic of an angel room. Each game begins at 0 and has lists of its own. */
export class AngelRanks extends RoomLiveRankManager {
  /** Nothing to load: the totals come with the state of the game. */
  override async loadUsersLiveRank() {}

  override openBoard(uid: number): GuardBoard {
    const { liveId = '', creatorId } = this.roomInfo;
    const isPlaying = !!this.room.angels?.isPlaying;
    maidianApi.upload(uid === creatorId ? 'angel_v2_10' : 'angel_v2_9', 'click');
    const type = isPlaying ? OF_GAME : OF_BROADCAST;
    return {
      name: isPlaying && uid !== creatorId ? '天使榜' : super.openBoard(uid).name,
      load: (start) => activityAction.doGetActivityLiveBillboard(uid, liveId, start, type),
    };
  }
}
