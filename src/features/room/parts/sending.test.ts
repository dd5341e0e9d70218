import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { userAction } from '#/api/user_action';
import { openApp } from '#/base/navigation';
import type { Json } from '#/base/record';
import { riskControlManager } from '#/control/risk_control_manager';
import { Dadavav } from '#/model/dadavav';
import { GiftModel } from '#/model/gift';
import { LiveRoomOnLiveUser } from '#/model/on_live_user';
import { UserInfo } from '#/model/user';
import { HideInfo, UserNobleInfo } from '#/model/user_details';
import { imClient } from '#/platform/im/im_client';
import { RoomAgent } from '../room_agent';
import type { RoomController } from '../room_controller';
import { enteredRoom, testServices } from '../test_room';

let services: ReturnType<typeof testServices>;

beforeEach(() => {
  openApp({ '/index': { view: () => null }, login_face_verify: { view: () => null } }, '/index');
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, nick: '江一舟', session: 'secret', rcToken: 'secret' });
  services = testServices();
  vi.spyOn(userAction, 'doGetCurrentUserActivityResource').mockResolvedValue(undefined);
  vi.spyOn(Date, 'now').mockReturnValue(1_700_000_000_000);
});
afterEach(async () => {
  await RoomAgent.leaveAllRoom();
  Dadavav.instance.currentLogonUser = undefined;
});

const guest = new UserInfo({ id: 3, nick: '苏念', session: 'hers' });
const seat = new LiveRoomOnLiveUser(undefined, guest, undefined, 's3');

test.each<[kind: string, say: (room: RoomController) => unknown, target: string, extra: Json]>([
  [
    'closeLiveRoom',
    (room) => room.sending.sendCloseLiveRoomCtrlMsg({ jump_to_room_type: 'X' }),
    'r1',
    { jump_to_room_type: 'X' },
  ],
  ['joinHostGroup', (room) => room.sending.sendJoinHostGroupCtrlMsg(5), 'r1', { group_id: 5 }],
  ['notice', (room) => room.sending.sendActivityCtrlMsg('换了话题'), 'r1', { text: '换了话题' }],
  [
    'startPublish',
    (room) => room.sending.sendStartPublishCtrlMsg('s'),
    'r1',
    { stream_id: 's', use_free_ticket: null },
  ],
  ['joinLiveRequest', (room) => room.sending.sendJoinLiveRequestCtrlMsg(true), '1', { be_invited: 1 }],
  ['responseJoinLive', (room) => room.sending.sendJoinLiveResponseCtrlMsg(3), '3', { response_code: 0 }],
  ['kickOffLive', (room) => room.sending.sendKickUserOffLiveCtrlMsg(3, 's3'), '3', { stream_id: 's3' }],
  ['muteLive', (room) => room.muting.sendMuteLiveCtrlMsg(seat, true), '3', { mute: 1 }],
  ['inviteJoinLive', (room) => room.invitations.sendInviteLiveRequestCtrlMsg(guest), '3', { auto_invite: 0 }],
])('%s travels as other apps read it', async (kind, say, target, extra) => {
  const room = await enteredRoom({ owner: 1 });
  room.actionAgent.actionToken = 'proof';
  await say(room);
  const [said] = services.said;
  expect(said).toEqual([kind, target, { ...extra, live_id: 'l1', action_token: 'proof' }]);
  expect(Object.keys(said?.[2] ?? {})).toEqual([...Object.keys(extra), 'live_id', 'action_token']);
});

test('who is silenced is named without his credentials', async () => {
  const room = await enteredRoom({ owner: 7 });
  await room.sending.sendForbidUserCtrlMsg(guest, 1_700_001_800);
  const named = expect.objectContaining({ id: 3, nick: '苏念', session: null });
  expect(services.said[0]?.[2]).toMatchObject({ forbid_user: named, forbid_end_time: 1_700_001_800 });
});

test('a drawing names each gift once, and its sender without his credentials', async () => {
  const room = await enteredRoom({ owner: 1 });
  const shown = vi.spyOn(room.effects, 'onScrawlGiftSend').mockReturnValue();
  const [rose, heart] = [
    { giftId: 4, giftIcon: 'rose.png', price: 10 },
    { giftId: 1, giftIcon: 'heart.png', price: 1 },
  ];
  const points = [rose, heart, rose].map((gift, i) => ({ ...gift, dx: i, dy: 2 * i }));
  await room.sending.sendScrawlGift(guest, points);
  expect(services.said[0]).toEqual([
    'scrawlGift',
    '3',
    expect.objectContaining({
      price: 21,
      fromUser: expect.objectContaining({ id: 7, session: null }),
      gifts: [
        { id: 4, icon: 'rose.png', price: 10 },
        { id: 1, icon: 'heart.png', price: 1 },
      ],
      coord: [4, 1, 4].map((id, i) => ({ id, dy: 2 * i, dx: i })),
    }),
  ]);
  expect(shown).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ price: 21, points }));
});

test.each<[what: string, say: (room: RoomController) => unknown]>([
  ['gives her something', (room) => room.sending.sendGiftCtrlMsg(guest, new GiftModel({ id: 4 }), 1)],
  ['draws her something', (room) => room.sending.sendScrawlGift(guest, [])],
  ['silences her', (room) => room.sending.sendForbidUserCtrlMsg(guest, 1_700_001_800)],
  [
    'would go on with her alone',
    (room) => room.convertPrivateController.handleConvertPrivateBtnTap({ targetUser: guest, autoAgree: true }),
  ],
])('nobody in a room learns what only papers and phones tell of a man who %s, or of her', async (_, say) => {
  Object.assign(Dadavav.instance.currentLogonUser ?? {}, { name: '江大山' });
  Object.assign(guest, { name: '苏小念', distance: '0.3km' });
  const room = await enteredRoom({ owner: 1 });
  vi.spyOn(room.effects, 'onScrawlGiftSend').mockReturnValue();
  await say(room);
  expect(services.said).toHaveLength(1);
  expect(JSON.stringify(services.said)).not.toMatch(/江大山|苏小念|0\.3km/);
});

const hidden = { nobleInfo: new UserNobleInfo({ noble: 2 }), hideInfo: new HideInfo({ hideSelf: 1 }) };

test.each<[who: string, about: Partial<UserInfo>, roomType: string, isSaid: boolean]>([
  ['a guest', {}, 'LIVE', true],
  ['a noble who hides', hidden, 'LIVE', false],
  ['a noble who hides', hidden, 'PRIVATE', true],
])('%s %j in a room of the kind %s is announced: %s', async (_who, about, roomType, isSaid) => {
  Object.assign(Dadavav.instance.currentLogonUser ?? {}, about);
  const room = await enteredRoom({ owner: 1, roomType });
  await room.sending.sendJoinRoomCtrlMsg('', 'hall', { isNewbie: true });
  expect(services.said.map(([, , extra]) => extra)).toEqual(
    isSaid ? [expect.objectContaining({ is_newbie: true, source: 'hvapp', jump_source: 'hall' })] : [],
  );
});

test('nobody is announced who has left while he was dressing', async () => {
  const room = await enteredRoom({ owner: 1 });
  const saying = room.sending.sendJoinRoomCtrlMsg();
  await room.leaveRoom();
  await saying;
  expect(services.said).toEqual([]);
});

test.each<[what: string, answer: ApiResponse, isSent: boolean, told: string[]]>([
  ['passes', new ApiResponse(0), true, []],
  ['is refused', new ApiResponse(5, '内容违规'), false, ['内容违规']],
  ['comes from a risky account', new ApiResponse(3711, '', { risk_data: { level: 2 } }), false, []],
])('a text that %s', async (_what, answer, isSent, told) => {
  vi.spyOn(userAction, 'doCheckMessage').mockResolvedValue(answer);
  const room = await enteredRoom({ owner: 1, roomType: 'VOICE' });
  await room.sending.sendChatRoomTextMessage('晚上好');
  riskControlManager.removeFromRisk(7);
  expect(vi.mocked(imClient.send).mock.calls).toHaveLength(isSent ? 1 : 0);
  expect(services.toast).toEqual(told);
  expect(userAction.doCheckMessage).toHaveBeenCalledWith('text', '晚上好', 'voice_room', expect.anything());
});

test.each([
  [new ApiResponse(-1001, '请求超时'), '大家好'],
  [new ApiResponse(3700, '请文明交流'), ''],
  [new ApiResponse(0), '大家好', { isHeard: false }],
])(
  'only what the server has judged, where others can hear it, is done with: %o',
  async (answer, left, { isHeard } = { isHeard: true }) => {
    const room = await enteredRoom({ owner: 1 });
    vi.mocked(room.messageAgent.whenJoined).mockResolvedValue(isHeard);
    vi.spyOn(userAction, 'doCheckMessage').mockResolvedValue(answer);
    room.sendMessageController.setText('大家好');
    await room.sendMessageController.handleLiveRoomChatMsgInputSubmitted('大家好');
    expect([room.sendMessageController.text, services.toast.length]).toEqual([left, 1]);
  },
);
