import { sources } from '#/api/fetcher';
import { filled, getRoomActionToken, given, post, session, sid } from '#/api/request';
import type { Json } from '#/base/record';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { hostPlatform } from '#/platform/host';

/** Inviting users to the mic, and what becomes of the invitations. */
export const invitationRequests = {
  doSendInvite: (
    liveId: string,
    uid: number,
    source: string,
    extra: Json,
    roomId: string,
    { femaleGuestUserId, maleGuestUserId }: { femaleGuestUserId?: number; maleGuestUserId?: number } = {},
  ) =>
    invitationRequests.doSendInviteBatch(liveId, [uid], source, extra, femaleGuestUserId, maleGuestUserId, { roomId }),

  /** Null without users to invite, and where a dialog has told why it was refused. */
  async doSendInviteBatch(
    liveId: string,
    uids: number[],
    source: string,
    extra: Json,
    femaleGuestId?: number | null,
    maleGuestId?: number | null,
    { roomId }: { roomId?: string } = {},
  ) {
    if (!uids.length) return null;
    const answer = await post('/api/room/invite/submit', {
      sid,
      session,
      live_id: liveId,
      uids,
      source,
      female_guest_id: given(femaleGuestId),
      male_guest_id: given(maleGuestId),
      extra,
      action_token: getRoomActionToken(roomId),
    });
    if (answer.errorCode !== NO_SEAT_FOR_MATCHMAKERS) return answer;
    sources.alert('红娘/月老不可在普通三人间上男女嘉宾麦位（专属三人间、交友间不限制）');
    return null;
  },

  /** Reports what became of an invitation. `action`: 0 it expired, 1 accepted, 2 refused, 3 not shown. */
  async doSyncInvitePopupData(inviter: number, action: number, source: string) {
    const answer = await post('/api/room/invite/pop_sync', { sid, session, inviter, action, source });
    const isMan = Dadavav.instance.currentLogonUser?.gender === Gender.male;
    if (answer.errorCode === 0 && answer.data?.buy_vip === 1 && isMan && hostPlatform() === 'android')
      sources.offerVip('BLOCK_INVITATION', 9, 1);
    return answer;
  },

  /** `closeTime`: for how many minutes the user wants no invitations. */
  doRejectInvitePopupData: (closeTime: number) =>
    post('/api/room/invite/reject/report', { sid, session, close_time: closeTime }),

  doGetRecommendRoomInviteUsers: (
    start: number,
    roomId: string | null | undefined,
    roomType: string | null | undefined,
    streamIds: string[],
    timestamp: number,
    type?: number | null,
  ) =>
    post('/api/room/invite/recommend_list', {
      start,
      size: 100,
      timestamp,
      type: type ?? 0,
      room_id: roomId ?? '',
      room_type: roomType ?? '',
      stream_ids: filled(streamIds),
      action_token: getRoomActionToken(roomId),
    }),

  doGetFansInviteUsers: (keyLevel: number, page: number) =>
    post('/api/room/invite/fans_list', { page, size: 100, key_level: keyLevel }),

  doGetJoinedLiveInviteUsers: (gender: number, keyLevel: number, timestamp: number) =>
    post('/api/room/invite/link_mine_list', { gender, size: 100, timestamp, key_level: keyLevel }),

  doGetFriendsInviteUsers: (keyLevel: number, start: number, timestamp: number) =>
    post('/api/room/invite/friend_list', { start, size: 100, timestamp, key_level: keyLevel }),

  doGetPreparApprenticeUsers: (page: number, state: number) =>
    post('/api/user/matchmaker/free_link_list', { sid, page, size: 100, state }),

  /** Has the server choose and invite users for the free seat. */
  doSendAutoInvite: (liveId: string, gender: Gender, roomId: string) =>
    post('/api/room/invite/auto', {
      sid,
      session,
      live_id: liveId,
      gender,
      audience_num: 0,
      action_token: getRoomActionToken(roomId),
    }),

  doSetAutoInviteSwitchStatus: (liveId: string, femaleSwitch: number, maleSwitch: number) =>
    post('/api/room/invite/switch/set', {
      sid,
      live_id: liveId,
      male_switch: maleSwitch,
      female_switch: femaleSwitch,
    }),

  doGetAutoInviteSwitchStatus: (liveId: string) => post('/api/room/invite/switch/query', { sid, live_id: liveId }),
};

const NO_SEAT_FOR_MATCHMAKERS = 1054;
