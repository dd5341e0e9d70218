import { MatchJoinPoolManager } from '#/features/match/match_join_pool_manager';
import { Dadavav } from '#/model/dadavav';
import { RoomFeature } from '../room_feature';

/** Most go on to the next room at once. */
const PAUSE = 2000;

/** Who is in no room any more can be matched with a stranger again. */
export class RoomMatching extends RoomFeature {
  override onLeaving() {
    const user = Dadavav.instance.currentLogonUser;
    setTimeout(() => Dadavav.instance.isStill(user) && void MatchJoinPoolManager.joinPool(), PAUSE);
  }
}
