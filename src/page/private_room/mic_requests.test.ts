import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { emiter } from '#/base/events';
import type { Json } from '#/base/record';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { PrivateMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import type { PrivateMessageCtrl } from '#/control/message/messages';
import * as sending from '#/control/message/sending';
import { RoomAgent } from '#/features/room/room_agent';
import { enteredRoom, stream } from '#/features/room/test_room';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { UserInfo } from '#/model/user';
import { AudioUtil } from '#/utils/audio_util';
import { MicRequests } from './mic_requests';
import type { PrivateRoomState } from './private_room_state';

const [HOST, FORMER, STRANGER, WOMAN] = [1, 5, 6, 8];
let answers: unknown[];

beforeEach(() => {
  vi.useFakeTimers({ now: 1_000_000 });
  answers = [];
  Dadavav.instance.currentLogonUser = new UserInfo({ id: HOST });
  vi.spyOn(DorvZTConfigManager.instance, 'isUseNewTurnPrivate', 'get').mockReturnValue(true);
  vi.spyOn(AudioUtil, 'playJoinLiveRequestSFX').mockImplementation(() => undefined as never);
  vi.spyOn(sending, 'sendResponseToJoinRoomPrivateCtrlMsg').mockImplementation(async (_to, _room, code) => {
    answers.push(code);
    return null;
  });
});
afterEach(async () => {
  await RoomAgent.leaveAllRoom();
  vi.useRealTimers();
  Dadavav.instance.currentLogonUser = undefined;
});

interface Case {
  from?: number;
  extra?: Json;
  /** The room was a live room until so many seconds ago. */
  age?: number;
  taken?: boolean;
  /** The host's connection is lost. */
  away?: boolean;
}

test.each<[string, Case, answer: number | undefined, waits?: boolean]>([
  ['a man comes to the free seat', {}, 1],
  ['… and waits for a taken one', { taken: true }, 2, true],
  ['… and while nobody sees who sits there', { away: true }, 2, true],
  ['a woman waits for the host', { from: WOMAN }, 2, true],
  ['nobody asks for a former broadcast', { extra: { live_id: 'old' } }, undefined],
  ['strangers wait until the former guests are there', { age: 5 }, 0],
  ['… but not for long', { age: 20 }, 1],
  ['former guests come at once', { from: FORMER, age: 5, extra: { convert_private: 1 } }, 1],
  ['somebody whose app had gone comes back', { from: 4, taken: true }, 1],
])('%s', async (_what, how, answer, waits = false) => {
  const { from = STRANGER, extra, age, taken, away = false } = how;
  const streams = taken ? [stream(4, Gender.male)] : [];
  const room = await enteredRoom({ roomType: 'PRIVATE', owner: HOST }, streams, 'host');
  for (const user of room.getInitOnLiveUsers()) room.onLiveUsersController.handleUserJoinLive(user);
  vi.spyOn(room.messageAgent, 'enteredAt', 'get').mockReturnValue(Date.now() - (age ?? 100) * 1000);
  room.recovery.isDisconnected = away;
  room.own(new MicRequests({ room, props: { convertPrivate: age !== undefined } } as unknown as PrivateRoomState));
  emiter.emit('request_to_join_private_room', {
    ctrlType: Kind.requestJoinPrivateRoom,
    extra: JSON.stringify({ live_id: 'l1', request_time: 1, request_msg_version: 1, ...extra }),
    sender: new UserInfo({ id: from, gender: from === WOMAN ? Gender.female : Gender.male }),
  } as PrivateMessageCtrl);
  const { requestUsers } = room.requestJoinLiveUsersController;
  expect([answers[0], requestUsers.length > 0]).toEqual([answer, waits]);
});
