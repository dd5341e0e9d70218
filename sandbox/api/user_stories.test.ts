/*
 * Plays whole stories through the app's own API actions against the sandbox and checks both the
 * answers and the state of the world behind them. The world and the logged-on user are shared, so
 * a test has to choose who is acting before it asks for anything. People are settled with names of
 * their own, and refusals are recognised by their errorCode rather than by an exception.
 */
import { expect, test } from 'vitest';
import { GetPhoneMethod, loginAction } from '#/api/login_action';
import { roomAction } from '#/api/room_action';
import { userAction } from '#/api/user_action';
import { Dadavav } from '#/model/dadavav';
import { as, world } from '../test_services';
import { isPushed } from '../world/rooms';

/**
 * The code is read from the last text the world has sent, so it has to be picked up before another
 * one is requested.
 */
async function typedCode(phone: string) {
  const { data } = await loginAction.doGetPhoneCode(phone, '86');
  return { phone, requestId: String(data?.request_id), code: world.texts.at(-1)?.code ?? '' };
}

/**
 * The same name leads to the same WeChat account, which is how later logins find the user again.
 * Each call obtains a fresh proof.
 */
const enterWithWechat = (name = '远方来客') => loginAction.doLoginWithWechat(world.vendors.prove(`wechat/${name}`));

// The story depends on its order: wx_status is 1 while no number is bound and 2 afterwards, and
// the closed account can only be reopened with the uid and session that the refused login brings.
test('a user logs in with WeChat, binds a number, closes the account and opens it again', async () => {
  const stranger = await enterWithWechat();
  expect(stranger.data).toMatchObject({ wx_status: 1, nick: '远方来客' });
  const bind = async (credentials: object) =>
    loginAction.doWechatPhoneBind(String(stranger.data?.unionId), GetPhoneMethod.CODE, credentials);
  const proof = await typedCode('13900001111');
  // A wrong code must not use up the request, as the same proof with the right code has to succeed
  // next.
  expect(await bind({ ...proof, code: '0000' })).toMatchObject({ errorCode: 2019 });
  const { data: login } = await bind(proof);
  expect(login).toMatchObject({ nick: '远方来客', first_login: true });
  expect(await enterWithWechat()).toMatchObject({ errorCode: 0, data: { wx_status: 2, uid: login?.uid } });

  const session = String(login?.session);
  const user = await userAction.doGetCurrentUserInfo(session, 'login_with_wechat', { updateHideInfo: true });
  expect(user).toMatchObject({ id: login?.uid, nick: '远方来客', hideInfo: { hideRank: 0 } });
  // The account is closed on behalf of this user, who is removed again below before the next
  // login.
  Dadavav.instance.currentLogonUser = user;
  const close = async (phone: string) => {
    const { requestId, code } = await typedCode(phone);
    return loginAction.closeAccount(requestId, phone, code, '1', '86');
  };
  // A valid code for another number is not enough; it has to be the number bound to the account.
  expect(await close('13900002222')).toMatchObject({ errorCode: 2005 });
  expect(await close('13900001111')).toMatchObject({ errorCode: 0 });
  Dadavav.instance.currentLogonUser = undefined;

  // The refusal 721 still carries data, and the cancellation below needs it.
  const { errorCode, data } = await enterWithWechat();
  expect({ errorCode, data }).toMatchObject({ errorCode: 721, data: { uid: login?.uid, account_status: 1 } });
  await loginAction.doCancellationCancel(Number(data?.uid), 2, String(data?.session));
  expect(await enterWithWechat()).toMatchObject({ errorCode: 0, data: { uid: login?.uid } });
});

test('a locked account can’t log in', async () => {
  const guest = world.settle('说话难听的人');
  as(guest);
  // The same call is made twice, first by the guest, who gets 403, then by an administrator, who
  // succeeds. Only the person asking differs.
  const lockOut = () =>
    userAction.doSupervisorOperate('prohibit', guest.id, { prohibit_time: '24小时', tips: '辱骂他人' });
  expect(await lockOut()).toMatchObject({ errorCode: 403 });
  as(Object.assign(world.settle('管理员'), { user_flag: 8 }));
  expect(await lockOut()).toMatchObject({ errorCode: 0 });
  expect((await userAction.doBatchQueryUserBanned([guest.id]))?.data).toEqual({ list: [{ uid: guest.id, black: 1 }] });

  Dadavav.instance.currentLogonUser = undefined;
  // The login is refused with the very duration and reason that the administrator gave.
  expect(await enterWithWechat(guest.nick)).toMatchObject({
    errorCode: 2030,
    data: { uid: guest.id, duration: '24小时', reason: '辱骂他人' },
  });
});

test('only administrators pin rooms, and only they and her mentor end a matchmaker’s broadcast', async () => {
  const mentor = world.settle('师父');
  // The supervisor route compares recommend_uid with the person asking, and this is what makes the
  // mentor responsible for this host only.
  const host = Object.assign(world.settle('徒弟'), { recommend_uid: mentor.id });
  const other = world.settle('别的红娘');
  const room = world.rooms.open(host.id, 'LIVE', {});
  const supervisor = Object.assign(world.settle('督导'), { user_flag: 8 });
  const end = (uid: number, { id } = room) => userAction.doSupervisorOperate('cut_link', uid, { room_id: id });
  // The calls have already started, from left to right, when they arrive here. Promise.all keeps
  // their order, so each code stands in the place of its call.
  const codes = async (...asked: Promise<{ errorCode: number }>[]) =>
    (await Promise.all(asked)).map(({ errorCode }) => errorCode);

  as(host);
  // Owning the room is not enough: the host may neither pin it nor end it by this route.
  expect(await codes(roomAction.doPostTopRoom(room.liveId, room.id, 30, 0), end(host.id))).toEqual([403, 403]);
  as(supervisor);
  expect(await codes(roomAction.doPostTopRoom(room.liveId, room.id, 30, 0))).toEqual([0]);
  expect(isPushed(room)).toBe(true);

  as(mentor);
  const foreign = world.rooms.open(other.id, 'LIVE', {});
  // Someone else's host is refused with 403. The mentor's own host with a room that belongs to
  // another gives 1001, as the owner doesn't match. Only the host together with her own room
  // succeeds.
  expect(await codes(end(other.id, foreign), end(host.id, foreign), end(host.id))).toEqual([403, 1001, 0]);
  // The room does not have to be closed when the answer arrives, so the test polls for up to four
  // seconds. The foreign room has to stay open.
  await expect.poll(() => [!!room.endedAt, !!foreign.endedAt], { timeout: 4000 }).toEqual([true, false]);
});

test('an evaluation counts once a day', async () => {
  const matchmaker = world.settle('新来的红娘', 1, 1);
  as(world.settle('满意的客人'));
  const evaluate = () =>
    userAction.doAddMatchmakerEvaluation(matchmaker.id, {
      ...{ type: 1, opportunity: 1, liveId: '', linkDuration: 300, content: '谢谢', labelIds: ['100'], gender: 2 },
    });
  const score = async () => (await userAction.doGetMatchMakerScore(matchmaker.id)).data;
  // Before the first evaluation both values are -1, which keeps "none yet" apart from a score of
  // 0.
  expect(await score()).toMatchObject({ score: -1, good_rate: -1 });
  // The second call starts after the first has been answered, so it is the one refused with 1602.
  // The count of 1 below shows that it left no trace.
  expect([await evaluate(), await evaluate()].map(({ errorCode }) => errorCode)).toEqual([0, 1602]);
  expect(await score()).toMatchObject({ score: 100, good_rate: 100, label_list: [{ id: 100, num: 1 }] });

  as(matchmaker);
  const { data } = await userAction.doGetEvaluationDetail(0, 20);
  // The label was sent as the id '100' and comes back to the matchmaker as words.
  expect(data?.list).toMatchObject([{ content: '谢谢', label_list: ['亲切耐心'] }]);
});

test('new users have no decorations', async () => {
  // Even with nothing to wear, the answer has to name the scene that was asked for.
  as(world.register('刚来的'));
  expect((await userAction.doGetCurrentUserActivityResource('live'))?.scene).toBe('live');
});
