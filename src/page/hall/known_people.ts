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

export interface PersonTag {
  text: string;
  color: string;
}

const FOLLOWED = 3;
/** What a person is to the user, by the server's number. */
const RELATIONS: Record<number, PersonTag | undefined> = {
  1: { text: '好友', color: tags.man.ground },
  2: { text: '单身团', color: tags.woman.ground },
  [FOLLOWED]: { text: '关注', color: tags.woman.ground },
  4: { text: '推荐', color: tags.plain.ground },
};
const GAMES: Record<string, PersonTag | undefined> = {
  ktv: { text: 'KTV', color: tags.plain.ground },
  chat: { text: '闲聊', color: tags.man.ground },
};

export const relationTag = ({ source }: PersonInRoom) => RELATIONS[source];

/** People whom the user follows show the kind of their room, others what they are to the user. */
export const gameOrRelationTag = (person: PersonInRoom) =>
  (person.source === FOLLOWED && GAMES[person.gameType]) || relationTag(person);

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
