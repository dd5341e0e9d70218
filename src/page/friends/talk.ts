import { jumpUtil } from '#/components/open_person';
import { RoomAgent } from '#/features/room/room_agent';
import type { UserInfo } from '#/model/user';

/** Opens the chat with a user of the address book, over a room as a sheet. */
export const talkTo = (user: UserInfo) =>
  void jumpUtil.jumpToImScreenPage(user, { fromPage: RoomAgent.getLatestJoinRoom() ? 'LiveRoom' : 'friend' });
