import { roomAction } from '#/api/room_action';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { untilDone } from '#/control/until_told';
import { AFTER_PICTURES, RoomFeature } from '#/features/room/room_feature';
import { Dadavav } from '#/model/dadavav';

/** Games that may be closed to a user, with the numbers by which the server knows them. */
const GAMES = { 甜蜜转盘: 1, 谁是幸运王: 3, 炼金炉: 7, 心愿盒: 8 };
const games = Object.entries(GAMES);

/** What the tools of a room depend on, beside the room itself. */
export class LiveRoomBottomToolController extends RoomFeature {
  /** So many cards that push the room has its host. */
  hotPushCards = 0;
  /** By title. None until the server has said so. */
  openGames: readonly string[] = [];
  /** It has. */
  isTold = false;
  #refreshes = 0;
  #closeBox = () => {};

  /** The newer bar, and the box of the room's own tools, take the place of the older bar and the host's box. */
  get isOpenNewSendMessageWrap(): boolean {
    return this.kind.hasToolBox && DorvZTConfigManager.instance.liveRoomZtConfigToolsInfo?.onoff === 1;
  }

  override onInit() {
    this.listen('update_user_select_info', () => this.room.update()); // only that may tell which bar there is
  }
  override onEntered() {
    this.after(AFTER_PICTURES, () => void untilDone(this, () => this.refreshRightTools()));
  }

  /** Asks anew, and tells whether all is known. Of two refreshes the one begun last counts. */
  async refreshRightTools(): Promise<boolean> {
    const refresh = ++this.#refreshes;
    const asked = games.map(([, type]) => Dadavav.instance.shouldBanActivityMsg(type));
    const [cards, ...areClosed] = await Promise.all([this.#countCards(), ...asked]);
    if (this.closed || refresh !== this.#refreshes) return true;
    this.isTold = true;
    this.hotPushCards = cards ?? this.hotPushCards;
    this.openGames = games.flatMap(([title], i) => (areClosed[i] ? [] : [title]));
    this.update();
    return cards !== undefined;
  }

  async #countCards(): Promise<number | undefined> {
    if (!this.room.isOwner) return 0;
    const answer = await roomAction.getCardList(this.roomInfo.liveId ?? '');
    return answer.read(({ list }) => (Array.isArray(list) ? list.length : 0));
  }

  isClosedGame = (title: string) => title in GAMES && !this.openGames.includes(title);

  /** The open box, or what it has opened for those on the mic. It ends with the user's turn there, and with the room. */
  hold(close: () => void) {
    this.#closeBox = close;
  }
  override onOffLive() {
    this.#closeBox();
  }
  override onClose() {
    this.#closeBox();
  }
}
