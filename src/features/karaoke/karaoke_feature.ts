import { chatRoomAction } from '#/api/chat_room_action';
import { Logger } from '#/base/logger';
import { isMap, type Json } from '#/base/record';
import { shared } from '#/base/shared';
import { RoomMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import { untilTold } from '#/control/until_told';
import type { Reactions } from '#/features/room/reactions';
import { RoomFeature } from '#/features/room/room_feature';
import { Dadavav } from '#/model/dadavav';
import { ChatRoomBgModel, ChatRoomModel, ChatRoomTopicModel } from '#/model/karaoke';
import type { SongModel } from '#/model/song';
import type { UserInfo } from '#/model/user';
import { readEach } from '#/utils/read_each';
import { BgSelectController } from './background_feature';
import { ChatRoomExits } from './exits_feature';
import { HostInfoController } from './follow_feature';
import { ChatRoomInvitations } from './invitations_feature';
import { ChooseSongController } from './ktv/choose_song_feature';
import { KtvVideoController } from './ktv/ktv_video_feature';
import { SetSongVoiceController } from './ktv/song_voice_feature';
import { ChatRoomManagers } from './managers_feature';
import { SwitchIconController } from './mode_feature';
import { ChatRoomSlotController } from './slots_feature';
import { ChatRoomSlotAndOnlineController } from './strip_feature';
import { TopicController } from './topic_feature';

/**
 * What only chat rooms have. The server keeps their state and tells each change of it: who has which slot, who manages
 * the room, what it talks about, how it looks, and whether it sings. A further concern is a feature of its own here.
 */
export class ChatRoomController extends RoomFeature {
  override readonly reactions: Reactions = {
    [Kind.changeChatRoomInfo]: (_message, change) => this.handleUpdateChatRoomInfo(change),
  };

  readonly slots = this.room.add(ChatRoomSlotController);
  readonly strip = this.room.add(ChatRoomSlotAndOnlineController);
  readonly invitations = this.room.add(ChatRoomInvitations);
  readonly managers = this.room.add(ChatRoomManagers);
  readonly exits = this.room.add(ChatRoomExits);
  readonly video = this.room.add(KtvVideoController);
  readonly voice = this.room.add(SetSongVoiceController);
  readonly songs = this.room.add(ChooseSongController);
  readonly topics = this.room.add(TopicController);
  readonly backgrounds = this.room.add(BgSelectController);
  readonly modes = this.room.add(SwitchIconController);
  readonly hostInfo = this.room.add(HostInfoController);

  /** "ktv"; anything else is a chat. Empty until the server has said so. */
  gameType = '';
  topic?: ChatRoomTopicModel;
  background = new ChatRoomBgModel({});
  /** Who manages the room beside its owner. */
  hostList: readonly UserInfo[] = [];
  /** What its managers can choose. */
  roomBgList: readonly ChatRoomBgModel[] = [];
  roomTopicList: readonly ChatRoomTopicModel[] = [];
  #changes = 0;

  override onEntered() {
    void this.handleGetChatRoomData();
    void this.handleGetChatRoomConfig();
    void this.room.newRequestJoinLiveUsersController.getRequestUsers();
  }

  override onMessagesMissed() {
    void this.handleGetChatRoomData();
  }

  // Its state.

  /** What was told meanwhile isn't undone by an older record: it is asked for again. */
  handleGetChatRoomData(): Promise<void> {
    this.#changes++;
    return this.#loading();
  }
  readonly #loading = shared(() => this.#load());

  async #load(): Promise<void> {
    const changes = this.#changes;
    const chat = await untilTold(this, async () => {
      const answer = await chatRoomAction.doGetChatRoomInfo(this.roomInfo.liveId ?? '');
      return answer.read((data) => ChatRoomModel.fromJson(data));
    });
    if (!chat || !this.room.isRegistered) return;
    if (changes !== this.#changes) return this.#load();
    this.#handleChangeChatRoomInfo(chat);
    this.#sing('onSongPlaying', chat.nextSongInfo);
  }

  /** `type`: which part of the record in `data` is new. */
  handleUpdateChatRoomInfo({ type = 0, data }: Json) {
    Logger.info(`handle update chat room info ${type}`);
    const change = this.#parts[Number(type)];
    if (!change || !isMap(data)) return;
    this.#changes++;
    return change(ChatRoomModel.fromJson(data));
  }

  /** By their numbers in the server's messages. */
  readonly #parts: readonly ((chat: ChatRoomModel) => unknown)[] = [
    (chat) => this.#handleChangeChatRoomInfo(chat),
    ({ slots }) => this.slots.updateAllOnSlotUser(slots),
    ({ hostList }) => this.handleSetCurrentRoomHostList(hostList),
    () => this.handleGetChatRoomData(),
    ({ nextSongInfo }) => this.#sing('onNextSong', nextSongInfo),
    ({ topic }) => this.handleSetChatRoomTopic(topic),
    ({ background }) => this.handleSetChatRoomBg(background),
    ({ nextSongInfo }) => this.#sing('onSongChosen', nextSongInfo),
  ];

  #handleChangeChatRoomInfo({ slots, topic, background, gameType, hostList }: ChatRoomModel) {
    this.slots.updateAllOnSlotUser(slots);
    this.handleSetChatRoomTopic(topic);
    this.handleSetChatRoomBg(background);
    this.handleChangeRoomType(gameType);
    this.handleSetCurrentRoomHostList(hostList);
  }

  handleSetChatRoomTopic(topic: ChatRoomTopicModel | undefined) {
    this.topic = topic ?? this.topic;
    this.update();
  }

  handleSetChatRoomBg(background: ChatRoomBgModel | undefined) {
    if (background?.url) this.background = background;
    this.update();
  }

  handleSetCurrentRoomHostList(users: readonly (UserInfo | undefined)[]) {
    this.hostList = users.filter((user) => !!user);
    this.update();
  }

  handleChangeRoomType(gameType: string) {
    if (gameType === this.gameType) return;
    const isNew = gameType !== this.roomInfo.gameType;
    this.gameType = gameType;
    this.room.record.handleRoomInfoChanged({ gameType });
    if (!this.isKtv) this.strip.updateSongUser(0);
    if (isNew) void this.room.gifts.wall.loadGiftListData();
    this.room.tell('onGameChange', gameType);
    this.update();
    this.room.update();
  }

  /** Until the server has said so, as the list of rooms has told: the stage pushes nothing down when it comes. */
  get isKtv() {
    return (this.gameType || this.roomInfo.gameType) === 'ktv';
  }

  /** Of songs, only a room hears that sings. A message without one ends the last. */
  #sing(event: 'onNextSong' | 'onSongChosen' | 'onSongPlaying', song: SongModel | undefined) {
    if (!this.isKtv) return;
    this.room.tell(event, song);
    if (event !== 'onSongChosen') this.strip.updateSongUser(song?.singUid ?? 0);
  }

  /** What can be chosen comes once. */
  async handleGetChatRoomConfig() {
    const config = await untilTold(this, async () => (await chatRoomAction.doGetChatRoomConfig()).read((data) => data));
    if (!config?.bgimg) return;
    this.roomBgList = readEach(config.bgimg, ChatRoomBgModel);
    this.roomTopicList = readEach(config.topic ?? [], ChatRoomTopicModel);
    this.update();
  }

  // Who may do what.

  /** The owner, and whom he has made a manager. */
  checkUserIsManager(uid: number | undefined): boolean {
    return !!uid && (uid === this.roomInfo.creatorId || this.hostList.some(({ id }) => id === uid));
  }

  get currentUserIsManager(): boolean {
    return this.checkUserIsManager(Dadavav.instance.currentLogonUser?.id);
  }

  /** Whether the user may mute somebody or take him off the mic: the owner anybody, managers their guests. */
  handleCheckCurrentUserHasAuthority({ id }: UserInfo): boolean {
    return this.room.isOwner || (this.currentUserIsManager && !this.checkUserIsManager(id));
  }
}
