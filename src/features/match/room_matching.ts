import { RoomFeature } from '#/features/room/room_feature';
import { MatchJoinPoolManager } from './match_join_pool_manager';

/** Users who have left their room can be matched with strangers again. */
export class RoomMatching extends RoomFeature {
  override onLeaving() {
    void MatchJoinPoolManager.joinPool();
  }
}
