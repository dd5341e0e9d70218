import { roomAction } from '#/api/room_action';
import { Logger } from '#/base/logger';
import { jumpUtil } from '#/components/open_person';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { isProfitHidden } from '#/control/config/user_config_manager';
import { MatchJoinPoolManager } from '#/features/match/match_join_pool_manager';
import { enterPrivateRoom, sendToBindPhone } from '#/features/private_room/enter_private_room';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { RoomInfo } from '#/model/room';
import type { RoomKind } from '#/model/room_kind';
import type { RoomUserRole } from '#/model/room_user';
import type { UserInfo } from '#/model/user';
import { streamEngine } from '#/platform/stream/engine';
import { ActionTokenUtil } from '#/utils/action_token_util';
import { forSameUser } from '#/utils/same_user';
import { ShowProgressHud } from '#/utils/show_progress_hud';
import type { JumpOptions } from './jump_to_room';
import { checkBeforeJumpToRoom, refuse } from './pre_check';
import { RoomAgent } from './room_agent';
import { openRoomPage, type RoomArgs } from './room_pages';

export interface Entry extends JumpOptions {
  room: RoomInfo;
  jumpSource: string;
}

let isEntering = false;

/** See `jumpToRoom`. */
export async function enterRoom(entry: Entry): Promise<boolean> {
  const { room, jumpSource, companyUser, ...others } = entry;
  const { roomId, roomType } = room;
  const about = JSON.stringify({ ...others, companyUser: companyUser && `${companyUser.nick}:${companyUser.id}` });
  Logger.info(`try to jump to room id: ${roomId}, room type: ${roomType}, jump source: ${jumpSource}, ${about}`);
  if (isEntering) {
    Logger.info(`wait current jumping action complete, skip this jump action to room id: ${roomId}`);
    return false;
  }
  if (!roomId?.trim() || !roomType?.trim()) return refuse('房间数据异常');
  isEntering = true;
  let hasEntered = false;
  try {
    const { token, actionToken } = entry;
    if (token) room.token = `${token}_${Dadavav.instance.getServerTimestampInMilliseconds()}`;
    const stamped = actionToken && ActionTokenUtil.getRoomActionTokenWithTime(actionToken);
    hasEntered = await enter({ ...entry, actionToken: stamped });
    if (hasEntered) void MatchJoinPoolManager.popPool();
  } catch (error) {
    Logger.error(`jump to room id: ${roomId}, live id: ${room.liveId} failed with ${error}`);
  } finally {
    isEntering = false;
  }
  return hasEntered;
}

/** Leaves the current room only once the new one can be shown. */
async function enter(entry: Entry, isChecked = false): Promise<boolean> {
  const { room } = entry;
  const { roomType = '', creatorId } = room; // as the user saw them: the check below updates the room
  if (!room.kind.page) return refuse('暂不支持该直播间类型，请升级到最新版本');
  const { atDoor, goIn = enterPublicRoom } = ways[room.kind.way];
  const answer = atDoor?.(entry);
  if (answer !== undefined) return answer;
  streamEngine.room.prepare(1 + Object.keys(room.linkUser ?? {}).length); // it connects while the servers are asked
  if (!isChecked && !(await checkBeforeJumpToRoom(room, { isFresh: isForTwo(entry) }))) return false;
  if (room.roomType === roomType && [0, room.creatorId].includes(creatorId)) return goIn(entry);
  // The server reports another room type or host than the user tapped on: start again without the flags of the invitation.
  const asked = { acceptInvite: false, convertPrivate: false, beInvitedByHost: false };
  return enter({ ...entry, ...asked }, true);
}

/** What is special about a kind of room. */
interface Way {
  /** Asked before anything else. An answer ends the entry. */
  atDoor?(entry: Entry): boolean | undefined;
  goIn?(entry: Entry): Promise<boolean>;
}

const ways: Record<RoomKind['way'], Way> = {
  open: {},
  live: {
    atDoor: showHostInstead,
    goIn: async (entry) =>
      showHostInstead(entry) ??
      enterPublicRoom(entry, {
        be_invited_by_host: entry.beInvitedByHost ?? false,
        show_gift_wrap: entry.showGiftWrap ?? false,
        gift_wrap_type: entry.giftWrapType ?? 0,
        open_gift_wrap_delayed: entry.openGiftWrapDelayed ?? 5000,
        selected_gift_id: entry.selectedGiftId ?? 0,
      }),
  },
  private: { atDoor: () => sendToBindPhone(), goIn: (entry) => enterPrivateRoom(entry) },
  auction: { atDoor: () => (DorvZTConfigManager.instance.playRoomOnOff ? undefined : refuse('内测功能暂未开放')) },
  karaoke: {
    atDoor: refuseLatestRoom,
    async goIn(entry) {
      await addShowId(entry.room);
      return enterPublicRoom(entry);
    },
  },
  call: {
    atDoor: (entry) => (isForTwo(entry) || Dadavav.instance.isAdminUser() ? refuseLatestRoom(entry) : false),
    goIn: (entry) =>
      enterPublicRoom(
        entry,
        {
          ...(entry.companyUser && { company_user: entry.companyUser }),
          ...(entry.publishStreamId?.trim() && { publish_stream_id: entry.publishStreamId }),
        },
        roleInCompanyRoom,
      ),
  },
};

async function enterPublicRoom(entry: Entry, more: Partial<RoomArgs> = {}, roleOf = usualRole): Promise<boolean> {
  const { room, jumpSource, sourceParam, actionToken, acceptInvite } = entry;
  const left = await ShowProgressHud.during(forSameUser(RoomAgent.leaveAllRoom()));
  const me = Dadavav.instance.currentLogonUser;
  if (left === undefined || !me) return false;
  const args = {
    room_info: room,
    room_user: { user: me, role: roleOf(me, entry) },
    ...more,
    jump_source: jumpSource,
    ...(sourceParam && { source_param: sourceParam }),
    ...(actionToken && { action_token: actionToken }),
    ...(acceptInvite && { accept_invite: true }),
  };
  void openRoomPage(args);
  return true;
}

const usualRole = ({ id }: UserInfo, { room }: Entry): RoomUserRole => (id === room.creatorId ? 'host' : 'audience');

function roleInCompanyRoom({ id, gender }: UserInfo, { room, companyUser }: Entry): RoomUserRole {
  if (Dadavav.instance.isAdminUser() && id !== room.creatorId && id !== companyUser?.id) return 'audience';
  return gender === Gender.female ? 'host' : 'guest';
}

const isForTwo = ({ companyUser, publishStreamId }: Entry) => !!publishStreamId?.trim() && (companyUser?.id ?? 0) > 0;

/** Some users of iPhones see no live rooms. The host of a room behind a link is known once the server has told of it. */
function showHostInstead({ room, jumpSource }: Entry): boolean | undefined {
  if (!isProfitHidden() || !room.creatorId) return;
  void jumpUtil.jumpToUserDataPage(room.creatorId, { fromPage: jumpSource });
  return true;
}

function refuseLatestRoom({ room }: Entry): false | undefined {
  if (RoomAgent.getLatestJoinRoom()?.roomInfo.roomId === room.roomId) return refuse('您已在此房间');
}

async function addShowId(room: RoomInfo) {
  const answer = await roomAction.doGetRoomInfo(room.roomId ?? '', room.liveId ?? '');
  const known = answer.read((data) => RoomInfo.fromJson(data));
  if (known) room.showId = known.showId;
}
