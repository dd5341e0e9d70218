import { datingAction } from '#/api/dating_action';
import { int } from '#/base/record';
import { tags } from '#/base/theme';
import { PagedRows } from '#/control/paged_rows';
import { jumpToRoom } from '#/features/room/jump_to_room';
import { PersonInRoom } from '#/model/dating_hall';
import { readEach } from '#/utils/read_each';
import { showToastWidget } from '#/utils/toast/toast_util';

interface From {
  start: number;
  timestamp?: number;
}

/** Friends, followed and recommended people who are in chat rooms. */
export class KnownPeople extends PagedRows<PersonInRoom, From> {
  constructor(readonly size: number) {
    super();
  }

  protected async load({ start, timestamp }: From = { start: 0 }) {
    const answer = await datingAction.getChatUserAndRoom(this.size, start, { timestamp });
    const page = answer.read((data) => {
      const received = Array.isArray(data.follower_list) ? data.follower_list.length : 0;
      const next = { start: start + received, timestamp: int(0).read(data.timestamp ?? 0) };
      const items = readEach(data.follower_list, PersonInRoom);
      return { items, next: data.has_more === 1 && received ? next : undefined };
    });
    return page ?? answer;
  }

  protected override idOf(person: PersonInRoom) {
    return keyOf(person);
  }
}

/** The server doesn't send the ids of these people, and several may be in one room. */
export const keyOf = ({ portrait, nick, roomInfo }: PersonInRoom) => `${roomInfo?.roomId} ${portrait} ${nick}`;

const RELATIONS: Record<string, [text: string, color: string] | undefined> = {
  1: ['好友', tags.man.ground],
  2: ['单身团', tags.woman.ground],
  3: ['关注', tags.woman.ground],
  '3 ktv': ['KTV', tags.plain.ground],
  '3 chat': ['闲聊', tags.man.ground],
  4: ['推荐', tags.plain.ground],
};

/** What a person is to the user, as a tag. With `game`, people whom the user follows show the kind of their room instead. */
export const relationOf = ({ source }: PersonInRoom, game = '') =>
  RELATIONS[`${source} ${game}`] ?? RELATIONS[source] ?? ['', tags.woman.ground];

/** Enters the person's chat room. False if the server hasn't named it. */
export function enterRoomOf({ roomInfo, gameType }: PersonInRoom, actionToken?: string): boolean {
  if (!roomInfo) {
    showToastWidget('进房失败');
    return false;
  }
  roomInfo.gameType ||= gameType; // so that the page of a singing room opens with its stage
  void jumpToRoom(roomInfo, 'chatroom_relation', { actionToken });
  return true;
}
