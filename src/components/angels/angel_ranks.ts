import { activityAction } from '#/api/activity_action';
import { type GuardBoard, RoomLiveRankManager } from '#/components/live_ranks/live_ranks_feature';

const [OF_BROADCAST, OF_GAME] = [1, 2];

/** Who gave how much to those on the mic of an angel room: each game begins with nothing, and has lists of its own. */
export class AngelRanks extends RoomLiveRankManager {
  /** They come with the state of the game. */
  override async loadUsersLiveRank() {}

  override boardOf(uid: number): GuardBoard {
    const { liveId = '', creatorId } = this.roomInfo;
    const isPlaying = !!this.room.angels?.isPlaying;
    const type = isPlaying ? OF_GAME : OF_BROADCAST;
    return {
      name: isPlaying && uid !== creatorId ? '天使榜' : super.boardOf(uid).name,
      load: (start) => activityAction.doGetActivityLiveBillboard(uid, liveId, start, type),
    };
  }
}
