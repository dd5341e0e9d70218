import { roomAction } from '#/api/room_action';
import { CONFIG_LOADED, DorvZTConfigManager } from '#/control/config/remote_config';
import { AFTER_PICTURES, RoomFeature } from '#/features/room/room_feature';

/** Games that may be closed to a user, with the server's number of each. */
const GAMES = { 甜蜜转盘: 1, 谁是幸运王: 3, 炼金炉: 7, 心愿盒: 8 };
const games = Object.entries(GAMES);

/** What the tool boxes of a room depend on beside the room itself. */
export class LiveRoomBottomToolController extends RoomFeature {
  /** How many hot-push cards the host has. */
  hotPushCards = 0;
  /** Titles of the games that are open to the user. Undefined until the server has answered. */
  openGames?: readonly string[];
  #closeBox = () => {};

  /** The newer bottom bar with the room's own tool box, in place of the older bar with the host's box. */
  get isOpenNewSendMessageWrap(): boolean {
    return this.kind.hasToolBox && DorvZTConfigManager.instance.liveRoomZtConfigToolsInfo?.onoff === 1;
  }

  override onInit() {
    this.listen(CONFIG_LOADED, () => this.room.update()); // the configuration decides on the bottom bar
  }
  override onEntered() {
    this.after(AFTER_PICTURES, () => void this.refreshRightTools());
  }

  async refreshRightTools() {
    const asked = games.map(([, type]) => DorvZTConfigManager.instance.queryActivityBannedStatus(type));
    const [cards, ...areClosed] = await Promise.all([this.#countCards(), ...asked]);
    this.hotPushCards = cards;
    this.openGames = games.flatMap(([title], i) => (areClosed[i] ? [] : [title]));
    this.update();
  }

  async #countCards(): Promise<number> {
    if (!this.room.isOwner) return 0;
    const answer = await roomAction.getCardList(this.roomInfo.liveId ?? '');
    return answer.readOr(0, ({ list }) => (Array.isArray(list) ? list.length : 0));
  }

  isClosedGame = (title: string) => title in GAMES && !this.openGames?.includes(title);

  /** Remembers how to close the open tool box: it closes when the user leaves the mic or the room. */
  boxOpened(close: () => void) {
    this.#closeBox = close;
  }
  override onOffLive() {
    this.#closeBox();
  }
  override onClose() {
    this.#closeBox();
  }
}
