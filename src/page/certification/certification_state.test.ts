import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { loginAction } from '#/api/login_action';
import { registry } from '#/base/controller';
import { emiter } from '#/base/events';
import { nav, openApp } from '#/base/navigation';
import type { Json } from '#/base/record';
import { realAuth } from '#/features/certification/real_auth_controller';
import { TesMarFaceVerifyManager } from '#/features/certification/tesmar_faceverify_manager';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import * as toasts from '#/utils/toast/toast_util';
import { AttestState } from './attest_state';
import { CertificationState } from './certification_state';

const page = { view: () => null };
const told = (data: Json) => new ApiResponse(0, '', data, { data });
const turn = () => new Promise((done) => setTimeout(done));
let ask: ReturnType<typeof spyOnServer>;
let check: ReturnType<typeof vi.spyOn>;
let s: CertificationState;

const spyOnServer = () => vi.spyOn(loginAction, 'getAuthentication');

async function open(data: Json) {
  ask.mockResolvedValue(told(data));
  s = new CertificationState().begin();
  await turn();
}

beforeEach(() => {
  openApp({ '/index': page, '/attest': page, '/about': page, '/attest/idcard': page }, '/index');
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, session: 'S', portraitCheck: 1 });
  vi.spyOn(toasts, 'showToastWidget').mockReturnValue();
  check = vi.spyOn(TesMarFaceVerifyManager, 'beginFaceVerify').mockResolvedValue();
  ask = spyOnServer();
});
afterEach(() => {
  s?.end();
  registry.clear();
  Dadavav.instance.currentLogonUser = undefined;
});

test.each([
  [{ auth_stage: 0, reality: 0 }, 'open', 'open'],
  [{ auth_stage: 2, reality: 1 }, 'done', 'open'],
  [{ auth_stage: 4, reality: 1 }, 'done', 'done'],
  [{ auth_stage: 4, reality: 2 }, 'checking', 'open'],
  [{ auth_stage: 5, reality: 0 }, 'open', 'done'],
])('%o: the face is %s, the card %s', async (data, face, card) => {
  await open(data);
  const ofFace = s.isFaceCertified ? 'done' : s.isFaceBeingChecked ? 'checking' : 'open';
  expect([ofFace, s.isIdentityCertified ? 'done' : 'open']).toEqual([face, card]);
});

test.each([false, true])('an earlier answer does not undo a passed check (asked again: %s)', async (isAsked) => {
  await open({ auth_stage: 2, reality: 0 });
  let answerLate = (_: ApiResponse) => {};
  ask.mockReturnValueOnce(new Promise((done) => (answerLate = done)));
  emiter.emit('refreshBindAttest');
  realAuth().setFaceVerifyStatus(3); // the server has told by a message
  ask.mockResolvedValueOnce(told({ auth_stage: 2, reality: 1 }));
  if (isAsked) emiter.emit('refreshBindAttest');
  await turn();
  answerLate(told({ auth_stage: 2, reality: 0 }));
  await turn();
  expect([s.isFaceCertified, realAuth().isCertified]).toEqual([true, true]);
});

test('a face can be certified although the server did not answer at first', async () => {
  ask.mockResolvedValueOnce(new ApiResponse(-1));
  s = new CertificationState().begin();
  await turn();
  ask.mockResolvedValue(told({ auth_stage: 0, reality: 0 }));
  await s.face.run();
  expect(check).toHaveBeenCalledOnce();
});

test('whoever is certified is not sent back to the first step where an answer got lost', async () => {
  ask.mockResolvedValue(new ApiResponse(-1));
  s = new CertificationState().begin();
  await s.identity.run();
  expect(vi.mocked(toasts.showToastWidget).mock.calls).toEqual([['网络异常，请稍后重试']]);
  ask.mockResolvedValue(told({ auth_stage: 2, reality: 1, name: '小明', card_no: 'secret' }));
  await s.identity.run();
  expect(nav.current.name).toBe('/attest/idcard');
});

test('the form takes the place of the page that leads to it, but opens over nothing else', async () => {
  const pass = async (leave: () => void) => {
    void nav.push('/attest');
    let answer = (_: ApiResponse) => {};
    ask.mockReturnValueOnce(new Promise((done) => (answer = done)));
    const state = new AttestState(nav.current, true).begin();
    leave();
    answer(told({ name: '小明', card_no: 'secret' }));
    await turn();
    return [nav.stack.map(({ name }) => name).join(' '), state.isPassing];
  };
  expect(await pass(() => void nav.push('/about'))).toEqual(['/index /attest /about', false]);
  nav.popUntil('/index');
  expect(await pass(() => {})).toEqual(['/index /attest/idcard', false]);
  expect(nav.current.args).toMatchObject({ name: '小明', idNo: 'secret' });
});
