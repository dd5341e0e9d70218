import { RoomFeature } from '#/features/room/room_feature';
import { Dadavav } from '#/model/dadavav';
import { MatchJoinPoolManager } from './match_join_pool_manager';

/** Most go on to the next room at once. */
const PAUSE = 2000;

/** Who is in no room any more can be matched with a stranger again. */
export class RoomMatching extends RoomFeature {
  override onLeaving() {
    const user = Dadavav.instance.currentLogonUser;
    setTimeout(() => Dadavav.instance.isStill(user) && void MatchJoinPoolManager.joinPool(), PAUSE);
  }
}
