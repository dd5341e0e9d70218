import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiResponse } from '#/api/api_common';
import { loginAction } from '#/api/login_action';
import { registry } from '#/base/controller';
import { nav, openApp } from '#/base/navigation';
import type { Json } from '#/base/record';
import { TesMarFaceVerifyManager } from '#/features/certification/tesmar_faceverify_manager';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import * as toasts from '#/utils/toast/toast_util';
import { CertificationState } from './certification_state';
import { openIdCardForm } from './open_id_card_form';

const page = { view: () => null };
const told = (data: Json) => new ApiResponse(0, '', data, { data });
const turn = () => new Promise((done) => setTimeout(done));
let ask: ReturnType<typeof spyOnServer>;
let check: ReturnType<typeof vi.spyOn>;
let state: CertificationState;

const spyOnServer = () => vi.spyOn(loginAction, 'getAuthentication');

async function open(data: Json) {
  ask.mockResolvedValue(told(data));
  state = new CertificationState().begin();
  await turn();
}

beforeEach(() => {
  openApp({ '/index': page, '/attest': page, '/attest/idcard': page }, '/index');
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, session: 'S', portraitCheck: 1 });
  vi.spyOn(toasts, 'showToastWidget').mockReturnValue();
  check = vi.spyOn(TesMarFaceVerifyManager, 'beginFaceVerify').mockResolvedValue();
  ask = spyOnServer();
});
afterEach(() => {
  state?.end();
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
  const ofFace = state.isFaceCertified ? 'done' : state.isFaceBeingChecked ? 'checking' : 'open';
  expect([ofFace, state.isIdentityCertified ? 'done' : 'open']).toEqual([face, card]);
});

test('a face can be certified although the server did not answer at first', async () => {
  ask.mockResolvedValueOnce(new ApiResponse(-1));
  state = new CertificationState().begin();
  await turn();
  ask.mockResolvedValue(told({ auth_stage: 0, reality: 0 }));
  await state.face.run();
  expect(check).toHaveBeenCalledOnce();
});

test('the form opens right above the page that asks for it', async () => {
  ask.mockResolvedValue(told({ name: '小明', card_no: 'secret' }));
  void nav.push('/attest');
  await openIdCardForm();
  expect(nav.stack.map(({ name }) => name)).toEqual(['/index', '/attest/idcard']);
  expect(nav.current.args).toMatchObject({ name: '小明', idNo: 'secret' });
});

test('whoever gets no form is back where it was asked for', async () => {
  ask.mockResolvedValue(new ApiResponse(500, '稍后再试'));
  void nav.push('/attest');
  await openIdCardForm();
  expect([nav.current.name, vi.mocked(toasts.showToastWidget).mock.calls]).toEqual(['/index', [['稍后再试']]]);
});
