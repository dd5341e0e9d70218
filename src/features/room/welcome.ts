import { entriesOf, ztAction } from '#/api/dorv_zt_action';
import { UserRelationshipManager } from '#/api/user_relationship_manager';
import { isMap } from '#/base/record';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { LiveRoomMsgChatText } from '#/model/live_room_msg';
import { RoomScene } from '#/model/room_scene';
import type { RoomController } from './room_controller';

const LINES = [
  '你好呀，有什么喜欢的异性可以告诉我呦',
  '男嘉宾是你喜欢的类型嘛？上麦来聊一聊吧！',
  '你觉得男嘉宾怎么样？喜欢的话也可以申请上麦呦',
  '你喜欢什么类型的男生？上麦了我帮你介绍哦~',
];
const BIRTHDAY = '欢迎进入直播间，有人正在过生日，快送一份生日祝福吧！';
/** Milliseconds from entering to the greeting. */
const PAUSE = 1000;

/** Greets the user in the host's name, on the user's own screen only, and once for each host until the logout. */
export async function addWelcomeMsg(room: RoomController) {
  const me = Dadavav.instance.currentLogonUser;
  if (!me || me.isHidingNoble || !room.kind.hasMatchmaker) return;
  const greet = (line: string) =>
    room.messageAgent.dispatchReceivedLiveRoomMsg(
      new LiveRoomMsgChatText({
        fromUser: room.roomInfo.creator,
        time: Dadavav.instance.getServerTimestampInMilliseconds(),
        text: `@${me.nick}，${line}`,
      }),
    );
  if (room.roomScene === RoomScene.birthday) return greet(BIRTHDAY);

  const greeted = UserRelationshipManager.instance;
  const { creatorId } = room.roomInfo;
  if (room.role === 'host' || greeted.isJoinRoom(creatorId)) return;
  greeted.joinRoom(creatorId);
  if (me.gender !== Gender.female && me.gender !== Gender.male) return;
  const lines = await linesFor(me.gender);
  room.after(PAUSE, () => room.isRegistered && greet(lines[lineFor(me.gender, room)] ?? ''));
}

async function linesFor(gender: Gender): Promise<readonly string[]> {
  const [entry] = entriesOf(await ztAction.doGetDynConfigByKey('live_room_welcome_message'));
  const told = isMap(entry?.data) ? entry.data[gender === Gender.female ? 'female' : 'male'] : undefined;
  return Array.isArray(told) && told.length === LINES.length ? told.map(String) : LINES;
}

/** Leads to the mic, by who sits there already. */
function lineFor(gender: Gender | undefined, room: RoomController): number {
  const [, female, male] = room.onLiveUsersController.onLiveItems.map(({ onLiveUser }) => !!onLiveUser);
  if (female === male) return female ? 2 : 3;
  const isOwnKindThere = gender === Gender.female ? female : male;
  return isOwnKindThere ? 0 : 1;
}
