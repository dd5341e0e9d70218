import { afterEach, beforeEach, expect, type MockInstance, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { loginAction } from '#/api/login_action';
import { privateVipAction } from '#/api/private_vip_action';
import { roomAction } from '#/api/room_action';
import { userAction } from '#/api/user_action';
import { registry } from '#/base/controller';
import { nav, openApp } from '#/base/navigation';
import type { Json } from '#/base/record';
import { pushBare } from '#/base/test_pages';
import * as questions from '#/components/dialog/confirm_dialog';
import { permissionUtil } from '#/components/permission_util';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { PrivateMessageCtrlType } from '#/control/message/ctrl_types';
import type { PrivateMessageCtrl } from '#/control/message/messages';
import { privateRoomRequests } from '#/control/message/private_room_requests';
import * as sending from '#/control/message/sending';
import { UserCacheManager } from '#/control/user/user_cache_manager';
import { NotBindWechatController } from '#/features/login/not_bind_wechat_controller';
import { type JumpOptions, jumpToRoom } from '#/features/room/jump_to_room';
import { RoomAgent } from '#/features/room/room_agent';
import { RoomController } from '#/features/room/room_controller';
import { testRoom } from '#/features/room/test_room';
import { payAdapter } from '#/features/wallet/pay_adapter';
import { showInsufficientMoney } from '#/features/wallet/recharge/insufficient_money';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { PrivateRoomJoinLiveConfig } from '#/model/private_room';
import { RoomInfo } from '#/model/room';
import { UserInfo } from '#/model/user';
import { Balance } from '#/model/wallet';
import { streamEngine } from '#/platform/stream/engine';
import * as toasts from '#/utils/toast/toast_util';
import { showApplication } from './application_to_private_toast';
import { handleResponseJoinPrivateMsgReceived } from './join_private_room';

vi.mock('./application_to_private_toast');
vi.mock('#/features/wallet/recharge/insufficient_money');

const HOST = 5;
const SEEN = '这是专属相亲，要申请上麦吗？';
const page = { view: () => null };
const MAN = { gender: Gender.male };
const WOMAN = { gender: Gender.female };

/** What happened, in order. */
let steps: string[];
let diamonds: number;
let buy = () => {};
let join: MockInstance<typeof roomAction.doJoin>;
let kind: string;

beforeEach(() => {
  vi.spyOn(streamEngine.room, 'prepare').mockReturnValue();
  [steps, diamonds, kind] = [[], 100, 'PRIVATE'];
  const pages = [
    '/index',
    '/live_dating',
    '/live_room',
    '/private_room',
    '/not_bindding_wechat_login',
    '/personal/diamond',
  ];
  openApp(Object.fromEntries(pages.map((name) => [name, page])), '/index');
  void nav.push('/live_dating');
  const record = () => ({
    room_id: 'r',
    live_id: 'l',
    room_type: kind,
    owner: HOST,
    creator: { id: HOST, nick: '晓月' },
  });
  vi.spyOn(roomAction, 'doGetRoomBasicInfo').mockImplementation(async () => new ApiResponse(0, '', record()));
  join = vi.spyOn(roomAction, 'doJoin').mockImplementation(async () => new ApiResponse(0, '', record()));
  vi.spyOn(roomAction, 'doGetLinkCardCount').mockResolvedValue(0);
  vi.spyOn(privateVipAction, 'doGetVipAccountRelationship').mockResolvedValue(new ApiResponse(0, '', { duration: 0 }));
  vi.spyOn(userAction, 'doGetCurrentUserActivityResource').mockResolvedValue(undefined);
  const prices = new PrivateRoomJoinLiveConfig({ privateRoomJoinLiveCost: 10, privateVoiceRoomJoinLiveCost: 10 });
  vi.spyOn(DorvZTConfigManager.instance, 'queryPrivateRoomJoinLiveConfig').mockResolvedValue(prices);
  vi.spyOn(toasts, 'showToastWidget').mockImplementation((message) => void steps.push(String(message)));
  vi.spyOn(permissionUtil, 'checkPublishPermission').mockImplementation(async () => {
    steps.push('camera');
    return true;
  });
  vi.spyOn(questions, 'showConfirmDialog').mockImplementation(async ({ title }) => steps.push(`${title}`) > 0);
  vi.spyOn(sending, 'sendRequestToJoinRoomPrivateCtrlMsg').mockImplementation(async () => {
    steps.push('request');
    return null;
  });
  const balance = async () => new Balance([{ kind: 'diamond', num: diamonds }]);
  vi.spyOn(payAdapter, 'getMyBalance').mockImplementation(balance);
  vi.mocked(showApplication).mockImplementation(async () => steps.push('application') > 0);
  vi.mocked(showInsufficientMoney).mockImplementation((left, recharge) => {
    steps.push(`only ${left}`);
    buy = recharge;
  });
});
afterEach(async () => {
  await RoomAgent.leaveAllRoom();
  registry.clear();
  privateRoomRequests.clear();
  payAdapter.clear();
  Dadavav.instance.currentLogonUser = undefined;
});

function logIn(about: Partial<UserInfo>) {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, session: 's', ...about });
}

const card = () => new RoomInfo({ roomId: 'r', liveId: 'l', roomType: kind });
const enter = (options?: JumpOptions) => jumpToRoom(card(), 'hall', options);
const args = () => nav.current.args as Json;
const where = () => nav.current.name;

test.each<[string, Partial<UserInfo>, JumpOptions, steps: string[], role: string | undefined]>([
  ['an administrator comes in quietly', { ...MAN, userFlag: 8 }, {}, [], 'audience'],
  ['the host comes back', { ...WOMAN, id: HOST }, {}, [], 'host'],
  ['a man applies', MAN, {}, ['application'], undefined],
  ['a woman sends a request once she knows that she is seen', WOMAN, {}, [SEEN, 'camera', 'request'], undefined],
  ['a man accepts an invitation', MAN, { acceptInvite: true }, ['camera'], 'audience'],
  ['a woman accepts an invitation', WOMAN, { acceptInvite: true }, ['camera'], 'audience'],
  ['a woman follows her host', WOMAN, { convertPrivate: true, requestTime: 9 }, ['camera'], 'audience'],
])('%s', async (_who, about, options, expected, role) => {
  logIn(about);
  expect(await enter(options)).toBe(true);
  expect([steps, where()]).toEqual([expected, role ? '/private_room' : '/live_dating']);
  expect(roomAction.doGetRoomBasicInfo).toHaveBeenCalledOnce(); // on a weak signal each answer takes seconds
  if (!role) return expect(join).not.toHaveBeenCalled();
  expect(args()).toMatchObject({ room_user: { role }, room_info: { roomId: 'r' }, skip_join_morva_room: true });
  expect(args().request_time).toBe(about.userFlag || about.id ? undefined : (options.requestTime ?? -1));
  const room = registry.find(RoomController, 'r');
  expect(room?.roomInfo).toBe(args().room_info);
  expect(room?.publishing.isWilling).toBe(expected.includes('camera')); // nobody is asked twice
});

const free = (what: 'membership' | 'card' | 'first minute') => () => {
  const { privateRoomJoinLiveCost, privateVoiceRoomJoinLiveCost } = new PrivateRoomJoinLiveConfig();
  const prices = { privateRoomJoinLiveCost, privateVoiceRoomJoinLiveCost, privateVoiceRoomFirstMinuteFree: 1 };
  if (what === 'card') vi.mocked(roomAction.doGetLinkCardCount).mockResolvedValue(1);
  if (what === 'membership')
    vi.mocked(privateVipAction.doGetVipAccountRelationship).mockResolvedValue(new ApiResponse(0, '', { duration: 3 }));
  if (what === 'first minute')
    vi.mocked(DorvZTConfigManager.instance.queryPrivateRoomJoinLiveConfig).mockResolvedValue(
      new PrivateRoomJoinLiveConfig(prices),
    );
};

function knowsDiamonds() {
  payAdapter.balance = new Balance([{ kind: 'diamond', num: 10 }]);
}

test.each<
  [string, kind: string, diamonds: number, how: JumpOptions, (() => void) | undefined, refusal: string | undefined]
>([
  ['just enough', 'PRIVATE', 10, { acceptInvite: true }, undefined, undefined],
  ['enough, as he knows without a question', 'PRIVATE', 0, { convertPrivate: true }, knowsDiamonds, undefined],
  ['too little', 'PRIVATE', 9, { acceptInvite: true }, undefined, 'only 9'],
  [
    'too little to follow the host',
    'PRIVATE',
    9,
    { convertPrivate: true },
    undefined,
    '钻石余额不足，无法进入专属相亲直播间',
  ],
  ['a membership', 'PRIVATE', 0, { acceptInvite: true }, free('membership'), undefined],
  ['a card', 'PRIVATE', 0, { acceptInvite: true }, free('card'), undefined],
  [
    'too little for a voice',
    'PRIVATEVOICE',
    9,
    { convertPrivate: true },
    free('card'),
    '钻石余额不足，无法进入专属语音直播间',
  ],
  ['a free first minute', 'PRIVATEVOICE', 0, { acceptInvite: true }, free('first minute'), undefined],
])('a man needs a minute on the mic: %s', async (_what, ofKind, has, how, arrange, refusal) => {
  logIn(MAN);
  [kind, diamonds] = [ofKind, has];
  arrange?.();
  expect(await enter(how)).toBe(!refusal);
  expect([steps, where()]).toEqual(refusal ? [[refusal], '/live_dating'] : [['camera'], '/private_room']);
});

test('who buys diamonds comes back to where he lacked them', async () => {
  logIn(MAN);
  diamonds = 9;
  await enter({ acceptInvite: true });
  buy();
  expect(nav.stack.map(({ name }) => name)).toEqual(['/index', '/live_dating', '/personal/diamond']);
});

test.each([
  () => vi.mocked(roomAction.doGetLinkCardCount).mockResolvedValue(undefined),
  () => vi.mocked(privateVipAction.doGetVipAccountRelationship).mockResolvedValue(new ApiResponse(-1)),
  () => vi.mocked(DorvZTConfigManager.instance.queryPrivateRoomJoinLiveConfig).mockResolvedValue(undefined),
])('a man can apply also if the server doesn’t say what is free', async (lose) => {
  logIn(MAN);
  lose();
  expect(await enter()).toBe(true);
  expect(steps).toEqual(['application']);
});

test('the host is asked, whoever a card or a message names in his place', async () => {
  logIn(WOMAN);
  vi.spyOn(UserCacheManager.instance, 'loadUserInfo').mockImplementation(async (id) => new UserInfo({ id }));
  await jumpToRoom(Object.assign(card(), { creator: new UserInfo({ id: 66 }) }), 'reminder');
  expect(vi.mocked(sending.sendRequestToJoinRoomPrivateCtrlMsg).mock.lastCall?.[0].creator?.id).toBe(HOST);
});

test('nobody comes without camera and microphone, and nobody pays without a phone number', async () => {
  logIn(WOMAN);
  vi.mocked(permissionUtil.checkPublishPermission).mockResolvedValue(false);
  expect(await enter({ acceptInvite: true })).toBe(false);
  vi.spyOn(loginAction, 'getBindInfo').mockResolvedValue(new ApiResponse(0, '', { phone: '' }));
  const binding = registry.put(new NotBindWechatController());
  await vi.waitUntil(() => binding.bindInfoLoaded);
  expect(await enter({ acceptInvite: true })).toBe(false);
  expect(steps).toEqual(['未开启相机和麦克风权限，无法申请专属私密约会']);
  expect([where(), args()]).toEqual(['/not_bindding_wechat_login', { source: 'room_apply' }]);
});

test('a refused join is no entry, and leaves no page of the room before', async () => {
  logIn(WOMAN);
  await RoomAgent.registerRoomController(testRoom({ roomId: 'other' }));
  void pushBare('/live_room');
  join.mockResolvedValueOnce(new ApiResponse(1003, '你已被踢出该房间'));
  expect(await enter({ acceptInvite: true })).toBe(false);
  expect([steps.at(-1), where()]).toEqual(['进入直播间失败：你已被踢出该房间', '/index']);
  expect(await enter({ acceptInvite: true })).toBe(true);
});

/** What the app of user `sender` answers. */
function answer(extra: Json | string, sender = HOST) {
  handleResponseJoinPrivateMsgReceived({
    ctrlType: PrivateMessageCtrlType.responseJoinPrivateRoom,
    extra:
      typeof extra === 'string'
        ? extra
        : JSON.stringify({ room_id: 'r', live_id: 'l', room_type: 'PRIVATE', ...extra }),
    sender: new UserInfo({ id: HOST }),
    rcMsg: { senderUserId: String(sender) },
  } as PrivateMessageCtrl);
  return vi.waitFor(() => new Promise((done) => setTimeout(done)));
}

const ACCEPTED = { response_code: 1, request_time: 1000, jump_source: 'hall', invite_source: 'card' };

test.each<[string, Json | string, toast: string | undefined, opens: boolean, sender?: number]>([
  ['refused', { response_code: 0, request_time: 1000 }, '红娘/月老已拒绝你的上麦申请', false],
  ['received', { response_code: 2, request_time: 1000 }, '红娘/月老已收到你的上麦申请，请等待TA同意', false],
  ['accepted', ACCEPTED, undefined, true],
  ['accepted by an app that tells no time', { response_code: 1 }, undefined, true],
  ['something newer', { response_code: 3, request_time: 1000 }, undefined, false],
  ['accepted by somebody else', ACCEPTED, undefined, false, 6],
  ['accepted for another room', { ...ACCEPTED, room_id: 'trap' }, undefined, false],
  ['accepted with the time at which the request came', { ...ACCEPTED, request_time: 1001 }, undefined, true],
  ['not a text of an object', '[', undefined, false],
  ['a number for a text', { ...ACCEPTED, room_id: 7 }, undefined, false],
])('only the host that was asked lets somebody in: %s', async (_what, extra, toast, opens, sender) => {
  logIn(MAN);
  privateRoomRequests.add('r', HOST);
  await answer(extra, sender);
  expect([steps, where()]).toEqual([toast ? [toast] : [], opens ? '/private_room' : '/live_dating']);
});

test('an answer counts once, and two lead to one join', async () => {
  logIn(MAN);
  privateRoomRequests.add('r', HOST);
  await Promise.all([answer({ ...ACCEPTED, convert_private: 1 }), answer({ ...ACCEPTED, request_time: 2000 })]);
  expect(join.mock.calls).toEqual([['r', 'l', 'turn_private', { actionToken: undefined }]]);
  expect(args()).toMatchObject({ be_invited_by_host: true, request_time: 1000, source_param: 'card' });
  nav.popUntil('/live_dating');
  await answer(ACCEPTED);
  expect(join).toHaveBeenCalledOnce();
});

test('whoever has asked an hour ago is asked before he stands before his camera', async () => {
  logIn(MAN);
  privateRoomRequests.add('r', HOST);
  vi.spyOn(Date, 'now').mockReturnValue(Date.now() + 3_600_000);
  vi.mocked(questions.showConfirmDialog).mockResolvedValueOnce(false);
  await answer(ACCEPTED);
  expect([join.mock.calls, where()]).toEqual([[], '/live_dating']);
});

test('whoever has come by an invitation is not fetched back later', async () => {
  logIn(MAN);
  privateRoomRequests.add('r', HOST);
  expect(await enter({ acceptInvite: true })).toBe(true);
  nav.popUntil('/live_dating');
  await answer(ACCEPTED);
  expect([join.mock.calls.length, where()]).toEqual([1, '/live_dating']);
});

test.each([
  ['a free room', { roomType: 'VOICE' }],
  ['the room of somebody else', { roomType: 'PRIVATE', creator: new UserInfo({ id: 66 }) }],
])('a yes to %s is none to a camera or a price', async (_, told) => {
  for (const how of [{ acceptInvite: true }, { convertPrivate: true }])
    for (const [who, asked] of [
      [MAN, ['application']],
      [WOMAN, [SEEN, 'camera', 'request']],
    ] as const) {
      logIn(who);
      steps = [];
      await jumpToRoom(new RoomInfo({ roomId: 'r', liveId: 'l', ...told }), 'invite', how);
      expect([steps, where()]).toEqual([asked, '/live_dating']);
    }
});

test.each<JumpOptions>([{ acceptInvite: true }, { convertPrivate: true }])(
  'where nobody knows what a man has, he isn’t told that it is too little: %o',
  async (how) => {
    logIn(MAN);
    vi.mocked(payAdapter.getMyBalance).mockResolvedValue(undefined);
    expect(await enter(how)).toBe(false);
    expect(steps).toEqual(['网络异常，请稍后重试']);
  },
);
