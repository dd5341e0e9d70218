import { everyOf, int, mapOf, nested, record, text } from '#/base/record';
import { SongModel } from './song';
import { UserInfo } from './user';

export class ChatRoomTopicModel extends record({
  id: int(0),
  topic: text(''),
  createTime: text(''),
}) {}

export class ChatRoomBgModel extends record({
  id: int(0),
  url: text(''),
  /** ARGB. */
  color: int(0xff3d455e),
}) {}

/** The state of a room of the kind "ROOMCHAT". */
export class ChatRoomModel extends record({
  liveId: text(''),
  /** The managers beside the owner. */
  hostList: everyOf(() => UserInfo),
  /** The users by seat. It is free without a user, or with one whose id is 0. */
  slots: mapOf(nested(() => UserInfo)),
  /** "ktv"; anything else is a chat. */
  gameType: text(''),
  topic: nested(() => ChatRoomTopicModel),
  background: nested(() => ChatRoomBgModel),
  nextSongInfo: nested(() => SongModel),
}) {}
