import { chatRoomAction } from '#/api/chat_room_action';
import { Logger } from '#/base/logger';
import { isMap, type Json } from '#/base/record';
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
 * What only chat rooms have. The server keeps their state and tells each change of it: slots, managers, topic,
 * background and mode. Each concern is a feature of its own here.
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

  /** "ktv"; anything else is a chat. Empty until the server has told it. */
  gameType = '';
  topic?: ChatRoomTopicModel;
  background = new ChatRoomBgModel({});
  /** The managers beside the owner. */
  hostList: readonly UserInfo[] = [];
  /** What managers can choose from. */
  roomBgList: readonly ChatRoomBgModel[] = [];
  roomTopicList: readonly ChatRoomTopicModel[] = [];

  override onEntered() {
    void this.handleGetChatRoomData();
    void this.handleGetChatRoomConfig();
    void this.room.newRequestJoinLiveUsersController.getRequestUsers();
  }

  override onMessagesMissed() {
    void this.handleGetChatRoomData();
  }

  // The room's state.

  async handleGetChatRoomData() {
    const chat = await untilTold(this, async () => {
      const answer = await chatRoomAction.doGetChatRoomInfo(this.roomInfo.liveId ?? '');
      return answer.read((data) => ChatRoomModel.fromJson(data));
    });
    if (!chat || !this.room.isRegistered) return;
    this.#handleChangeChatRoomInfo(chat);
    this.#tellOfSong('onSongPlaying', chat.nextSongInfo);
  }

  /** `type`: which part of the record in `data` is new. */
  handleUpdateChatRoomInfo({ type = 0, data }: Json) {
    Logger.info(`handle update chat room info ${type}`);
    if (isMap(data)) return this.#parts[Number(type)]?.(ChatRoomModel.fromJson(data));
  }

  /** By their numbers in the server's messages. */
  readonly #parts: readonly ((chat: ChatRoomModel) => unknown)[] = [
    (chat) => this.#handleChangeChatRoomInfo(chat),
    ({ slots }) => this.slots.updateAllOnSlotUser(slots),
    ({ hostList }) => this.handleSetCurrentRoomHostList(hostList),
    () => this.handleGetChatRoomData(),
    ({ nextSongInfo }) => this.#tellOfSong('onNextSong', nextSongInfo),
    ({ topic }) => this.handleSetChatRoomTopic(topic),
    ({ background }) => this.handleSetChatRoomBg(background),
    ({ nextSongInfo }) => this.#tellOfSong('onSongChosen', nextSongInfo),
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

  handleSetCurrentRoomHostList(users: UserInfo[]) {
    this.hostList = users;
    this.update();
  }

  handleChangeRoomType(gameType: string) {
    if (gameType === this.gameType) return;
    const isNew = gameType !== this.roomInfo.gameType;
    this.gameType = gameType;
    this.room.record.handleRoomInfoChanged({ gameType });
    if (!this.isKtv) this.strip.updateSongUser(0);
    if (isNew) void this.room.gifts.wall.loadGiftListData();
    this.room.tell('onGameChange');
    this.update();
    this.room.update();
  }

  /** Until the room's state is loaded, the list of rooms tells the mode. */
  get isKtv() {
    return (this.gameType || this.roomInfo.gameType) === 'ktv';
  }

  /** Songs count only in KTV mode. A message without one ends the last. */
  #tellOfSong(event: 'onNextSong' | 'onSongChosen' | 'onSongPlaying', song: SongModel | undefined) {
    if (!this.isKtv) return;
    this.room.tell(event, song);
    if (event !== 'onSongChosen') this.strip.updateSongUser(song?.singUid ?? 0);
  }

  async handleGetChatRoomConfig() {
    const config = await untilTold(this, async () => (await chatRoomAction.doGetChatRoomConfig()).read((data) => data));
    if (!config?.bgimg) return;
    this.roomBgList = readEach(config.bgimg, ChatRoomBgModel);
    this.roomTopicList = readEach(config.topic ?? [], ChatRoomTopicModel);
    this.update();
  }

  // Rights.

  /** The owner counts as one. */
  checkUserIsManager(uid: number | undefined): boolean {
    return !!uid && (uid === this.roomInfo.creatorId || this.hostList.some(({ id }) => id === uid));
  }

  get currentUserIsManager(): boolean {
    return this.checkUserIsManager(Dadavav.instance.currentLogonUser?.id);
  }

  /** Whether the user may mute another one or take them off the mic. Managers may not do it to each other. */
  handleCheckCurrentUserHasAuthority({ id }: UserInfo): boolean {
    return this.room.isOwner || (this.currentUserIsManager && !this.checkUserIsManager(id));
  }
}
