/*
 * Plays calls between two users from the first ring to the room or the cancellation. Messages of
 * the other side go in through `receiveCompanyAction`, calls begin when they are put into the
 * registry, and the results are read from `CompanyCall.current`, the page stack and the actions
 * told to the server. Entering rooms, ringing and the background service are mocked, so the tests
 * cover only the decisions. The user is the man unless a test logs in the woman.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { companyAction } from '#/api/company_action';
import { registry } from '#/base/controller';
import { emiter } from '#/base/events';
import { nav, openApp } from '#/base/navigation';
import { settings } from '#/config/settings';
import { PrivateMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import type { PrivateMessageCtrl } from '#/control/message/messages';
import * as seats from '#/features/room/pre_check';
import { CompanyActionOpType as Action } from '#/model/call_room';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { UserInfo } from '#/model/user';
import { streamEngine } from '#/platform/stream/engine';
import { LocalNotification } from '#/plugins/local_notification/local_notification';
import { CALL_GROUP } from '#/utils/toast/toast_overlay';
import * as toasts from '#/utils/toast/toast_util';
import { CompanyCall } from './call';
import { joinCompanyRoom, openCompanyRoom } from './enter_call_room';
import { IncomingCall } from './incoming_call';
import { OutgoingCall } from './outgoing_call';
import { receiveCompanyAction } from './receive_call_action';

// Vitest lifts these mocks above the imports. Having no factory, they turn the exported functions
// into mocks that do nothing, and `beforeEach` gives the two room functions their result.
vi.mock('./enter_call_room');
vi.mock('./ringing');
vi.mock('./background_calls');

const [woman, man] = [new UserInfo({ id: 5, gender: Gender.female }), new UserInfo({ id: 7, gender: Gender.male })];
const stranger = new UserInfo({ id: 9, gender: Gender.female });
const server = new UserInfo({ id: settings.officialAccount });
const room = { room_id: '1', live_id: '101', room_type: 'ROOM_COMPANY', owner: woman.id };
const calling = new ApiResponse(0, '', { caller: { id: woman.id, gender: 1 }, company_record_id: '3' });
const start = { room_info: room, stream_id: '101_7' };

/**
 * Delivers a control message as the connection would, with the action and `more` as JSON text in
 * `extra`. `isLate` marks one that arrives only after the connection was gone.
 */
const told = (sender: UserInfo, action: Action, more: object = {}, isLate = false) =>
  receiveCompanyAction(
    {
      type: 'ctrl',
      ctrlType: Kind.companyRoomAction,
      sender,
      extra: JSON.stringify({ action_type: action, ...more }),
    } as PrivateMessageCtrl,
    isLate,
  );
/** What the server was told about calls. */
const said = () => vi.mocked(companyAction.doCompanyAction).mock.calls.map(([action]) => Action[action]);
/**
 * Moves no time, but lets promises that are already due run their callbacks.
 */
const settle = () => vi.advanceTimersByTimeAsync(0);

/**
 * Grows over the whole file, so that each test starts at least an hour after the start of the one
 * before.
 */
let hours = 0;

beforeEach(() => {
  vi.useFakeTimers({ now: Date.now() + ++hours * 3_600_000 }); // far enough apart for the limit of calls from one user
  openApp({ '/': { view: () => null }, '/live_one_call_page': { view: () => null } }, '/');
  Dadavav.instance.currentLogonUser = man;
  const answer = new ApiResponse(0, '', { company_record_id: '3' });
  vi.spyOn(streamEngine.room, 'prepare').mockReturnValue();
  // A method that is already spied on keeps its mock, so without the reset the calls of earlier
  // tests would be counted in `said`.
  vi.spyOn(companyAction, 'doCompanyAction').mockReset().mockResolvedValue(answer);
  vi.mocked(joinCompanyRoom).mockReset().mockResolvedValue(true);
  vi.mocked(openCompanyRoom).mockReset().mockResolvedValue(true);
});
// Closes a call that a test left open and lets its last messages go out before the next test
// begins.
afterEach(async () => {
  registry.clear();
  await settle();
});

// A refusal counts if it comes from the called user or the server and doesn't name another call.
// One without an id is taken to mean the current call.
test.each<[who: string, sender: UserInfo, about: object, isOver: boolean]>([
  ['the called user, about this call', woman, { company_record_id: '3' }, true],
  ['the called user, without the call’s id', woman, {}, true],
  ['the server, about this call', server, { company_record_id: '3' }, true],
  ['the called user, about an earlier call', woman, { company_record_id: '2' }, false],
  ['another user, about this call', stranger, { company_record_id: '3' }, false],
])('a refusal by %s ends the call if it is meant', async (_, sender, about, isOver) => {
  registry.put(new OutgoingCall(woman));
  // Lets the server's answer arrive, which gives the call the id '3' that the refusals are
  // compared with.
  await settle();
  await told(sender, Action.CompanyActionRefuse, about);
  expect(!CompanyCall.current).toBe(isOver);
  // The start page stays; the second page is that of the call and has to go with it.
  expect(nav.stack.length).toBe(isOver ? 1 : 2);
});

test.each<[what: string, sender: UserInfo, record: string, end: Action, notices: number]>([
  ['another user’s missed call gives a notification', stranger, '4', Action.CompanyActionCancel, 1],
  ['the time-out of the user’s own call ends it', woman, '3', Action.CompanyConversationTimeOut, 0],
])('during an outgoing call, %s', async (_, sender, record, end, notices) => {
  const notify = vi.spyOn(LocalNotification, 'sendNotificationWithMain').mockReturnValue(undefined as never);
  registry.put(new OutgoingCall(woman));
  await settle();
  // The number of notices also tells the rows apart: a stranger's call must be announced before it
  // can be missed, while the time-out concerns the call already running.
  if (notices) await told(sender, Action.CompanyActionCall, { company_record_id: record });
  await told(sender, end, { company_record_id: record });
  expect(notify).toHaveBeenCalledTimes(notices);
  expect(!!CompanyCall.current).toBe(sender === stranger);
});

test('only the called woman can open the room for two, and only during the call', async () => {
  // No call exists yet, so this start must lead nowhere, just like the stranger's start during the
  // call.
  await told(woman, Action.CompanyConversationStart, start);
  const call = registry.put(new OutgoingCall(woman));
  await settle();
  await told(stranger, Action.CompanyConversationStart, start);
  expect(joinCompanyRoom).not.toHaveBeenCalled();

  await told(woman, Action.CompanyConversationStart, start); // older apps say it before they answer
  // A repeated message must not enter the room twice.
  await told(woman, Action.CompanyConversationStart, start);
  expect(joinCompanyRoom).toHaveBeenCalledOnce();
  expect(call.closed).toBe(true);
  // By now the call has closed, so the same message from the same user no longer counts.
  await told(woman, Action.CompanyConversationStart, start);
  expect(joinCompanyRoom).toHaveBeenCalledOnce();
});

test('a called user doesn’t enter the room before answering, nor after refusing', async () => {
  const call = registry.put(new IncomingCall(woman, '3'));
  // Entering opens the camera, so the caller's word alone isn't enough before the user has
  // answered.
  await told(woman, Action.CompanyConversationStart, start);
  call.refuse();
  await told(woman, Action.CompanyConversationStart, start);
  expect(joinCompanyRoom).not.toHaveBeenCalled();
  expect(said()).toEqual(['CompanyActionRefuse']);
});

test('a call rings at once, without a question to the server', async () => {
  const ask = vi.spyOn(companyAction, 'doCheckCompanyRoomCalling');
  // A message that comes in time carries all that is needed: the sender is the caller, and the id
  // is taken from it.
  await told(woman, Action.CompanyActionCall, { company_record_id: '3' });
  expect([CompanyCall.current?.user.id, CompanyCall.current?.companyRecordId]).toEqual([woman.id, '3']);
  expect(ask).not.toHaveBeenCalled();
});

test('a call missed while the app is in the background gives a notification', async () => {
  const notify = vi.spyOn(LocalNotification, 'sendNotificationWithMain').mockReturnValue(undefined);
  Dadavav.instance.appLifecycleState = 'paused';
  // The cancellation that follows names the same id, so it ends this call, and its notice bears
  // the caller's id.
  await told(woman, Action.CompanyActionCall, { company_record_id: '3' });
  await told(woman, Action.CompanyActionCancel, { company_record_id: '3' });
  expect(notify.mock.calls.map(([{ uid, desc }]) => [uid, desc])).toEqual([[woman.id, '已取消视频通话']]);
  // The instance is shared by the tests, and the following ones expect an app in the foreground.
  Dadavav.instance.appLifecycleState = 'resumed';
});

test('the notification of a call disappears once the app shows the call', async () => {
  const cancel = vi.spyOn(LocalNotification, 'cancelNotificationAbout').mockReturnValue(undefined);
  Dadavav.instance.appLifecycleState = 'paused';
  registry.put(new IncomingCall(woman, '3'));
  // In the background the call exists without a page: only the start page is on the stack, and the
  // notification stays.
  expect([cancel.mock.calls, nav.stack.length]).toEqual([[], 1]);
  Dadavav.instance.appLifecycleState = 'resumed';
  emiter.emit('app_lifecycle_resumed');
  expect([cancel.mock.calls, nav.stack.length]).toEqual([[[woman.id]], 2]);
});

test('the other user’s answer may arrive before the server’s answer to the call', async () => {
  // The roles are swapped here: the calling woman opens the room herself once the man answers,
  // whereas a calling man joins the room that the woman opens.
  Dadavav.instance.currentLogonUser = woman;
  registry.put(new OutgoingCall(man));
  // Not awaited at once, because the server's answer to the call is still on its way. Both are
  // settled below, and the room must then be opened with the id '3'.
  const answered = told(man, Action.CompanyActionAnswer, { company_record_id: '3' });
  await settle();
  await answered;
  expect(openCompanyRoom).toHaveBeenCalledWith(man.id, 'IM', expect.objectContaining({ companyRecordId: '3' }));
});

test.each<[what: string, happens: () => unknown]>([
  ['the caller logs out', () => registry.clear()],
  ['a link leads elsewhere', () => nav.reset('/')],
  ['nobody answers', () => vi.advanceTimersByTimeAsync(61_000)],
  [
    'the call is answered, and no room opens',
    async () => {
      await told(woman, Action.CompanyActionAnswer);
      // After an answer the wait for the room is shorter than the minute that an unanswered call
      // lasts: 31 seconds are enough to give up.
      await vi.advanceTimersByTimeAsync(31_000);
    },
  ],
])('when %s, the call is cancelled for both', async (_, happens) => {
  registry.put(new OutgoingCall(woman));
  await settle();
  await happens();
  await settle();
  expect(CompanyCall.current).toBeUndefined();
  expect(said()).toEqual(['CompanyActionCall', 'CompanyActionCancel']);
});

test('a call request without an answer is cancelled', async () => {
  // Only the first request fails; the cancellation gets the usual answer. It is sent all the same,
  // as a failed answer doesn't prove that the call never reached the server.
  vi.mocked(companyAction.doCompanyAction).mockResolvedValueOnce(new ApiResponse(-1));
  registry.put(new OutgoingCall(woman));
  await settle();
  expect(said()).toEqual(['CompanyActionCall', 'CompanyActionCancel']);
});

test('a call that began without a connection rings afterwards, while it lasts', async () => {
  vi.spyOn(companyAction, 'doCheckCompanyRoomCalling').mockResolvedValue(calling);
  // A late message may tell of a call that is long over, so it rings only because the server
  // confirms that the call still lasts.
  await told(woman, Action.CompanyActionCall, { company_record_id: '3' }, true);
  await settle();
  expect(CompanyCall.current?.user.id).toBe(woman.id);
  await told(woman, Action.CompanyActionCancel, { company_record_id: '3' }, true);
  expect(CompanyCall.current).toBeUndefined();
});

test('the ringing ends by itself after two minutes', async () => {
  registry.put(new IncomingCall(woman, '3'));
  // An incoming call outlasts the minute of an outgoing one: it still rings after 61 seconds and
  // is gone after 121, together with its page.
  await vi.advanceTimersByTimeAsync(61_000);
  expect(CompanyCall.current).toBeDefined();
  await vi.advanceTimersByTimeAsync(60_000);
  expect([CompanyCall.current, nav.stack.length]).toEqual([undefined, 1]);
});

test('a call that ends while its page shrinks shows no banner', async () => {
  const call = registry.put(new IncomingCall(woman, '3'));
  // The call stays current while its page shrinks, so the cancellation below meets it halfway.
  call.shrink();
  expect(CompanyCall.current).toBe(call);
  await told(woman, Action.CompanyActionCancel, { company_record_id: '3' });
  const show = vi.spyOn(toasts, 'showToastWidget');
  // A new call takes the place of the old one, so it isn't enough for the shrinking to find that
  // some call is going on: it must be its own.
  const next = registry.put(new IncomingCall(stranger, '4'));
  await vi.advanceTimersByTimeAsync(200);
  expect(CompanyCall.current).toBe(next);
  await vi.advanceTimersByTimeAsync(1000);
  expect(show).not.toHaveBeenCalledWith(expect.anything(), expect.objectContaining({ groupKey: CALL_GROUP }));
});

test('a user on a mic who taps 接听 several times gets one dialog', async () => {
  // Being on a mic makes the app ask before it answers, and that dialog is what could pile up.
  vi.spyOn(seats, 'isUserOnLive').mockReturnValue(true);
  const { answering } = registry.put(new IncomingCall(woman, '3'));
  // Taken when the call's page is already open, so that only dialogs add to it.
  const { length } = nav.stack;
  // The runs aren't awaited, so the second and third tap come while the first still waits for the
  // dialog.
  for (let taps = 0; taps < 3; taps++) void answering.run();
  await settle();
  expect(nav.stack.length).toBe(length + 1);
});
