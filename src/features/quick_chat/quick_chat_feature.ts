import { type QuickLiveRoomChatMsgType, UserConfigManager } from '#/control/config/user_config_manager';
import { trackChatGuideClick } from '#/control/track/track_room';
import { RoomFeature } from '#/features/room/room_feature';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';

const config = UserConfigManager.instance;

/** Phrases that the user sends in the room with a tap. */
export class RoomQuickChatController extends RoomFeature {
  /** Shown over the keyboard, the last ones sent first. */
  phraseList: readonly string[] = [];

  override onEntered() {
    this.#load();
  }

  #load() {
    this.phraseList = config.setUpLiveRoomQuickChatMsgList(this.#list);
    this.update();
  }

  /** Chat rooms have one list for everybody. */
  get #list(): QuickLiveRoomChatMsgType {
    return this.kind.isKaraoke ? 'chatRoomMale' : this.#speaker;
  }
  get #speaker() {
    if (this.room.isOwner) return 'host';
    return Dadavav.instance.currentLogonUser?.gender === Gender.female ? 'female' : 'male';
  }

  /** For the sheet with more of them. */
  get allPhrases(): readonly string[] {
    return config.proposedPhrases(this.#list);
  }

  /** Sends a phrase as if it had been typed. */
  async handleLiveRoomQuickChatSend(word: string) {
    if (!word) return;
    const { sendMessageController: typing } = this.room;
    typing.input.current?.blur();
    await typing.handleLiveRoomChatMsgInputSubmitted(word);
    config.saveLiveRoomCacheQuickChatMsg(word, this.#speaker);
    trackChatGuideClick(word, 'room');
    this.#load();
  }
}
