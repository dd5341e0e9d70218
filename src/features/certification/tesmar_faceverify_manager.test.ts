/*
 * Runs the manager's face checks against a local sandbox server, with the camera, the check of the
 * number and the toasts replaced. Outcomes are read from the answers, the toasts and the person's
 * record in the server's world. The tests share that one world, so the hooks around each test must
 * reset the person, the faults and the risk.
 */
import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { certificationAction } from '#/api/certification_action';
import { emiter } from '#/base/events';
import { settings } from '#/config/settings';
import { riskControlManager } from '#/control/risk_control_manager';
import { Risk } from '#/model/risk';
import { UserInfo } from '#/model/user';
import { PlatformError, provideMethods } from '#/platform/channel';
import '#/platform/channels/network';
import { Dadavav } from '#/model/dadavav';
import * as toasts from '#/utils/toast/toast_util';
import { startServices } from '../../../sandbox/services';
import { TesMarFaceVerifyManager as manager } from './tesmar_faceverify_manager';

const ID = '11010519491231002X';
const { server, hosts } = settings;
let services: Awaited<ReturnType<typeof startServices>>;
/**
 * Looked up at the time of the call, so a test can assign another camera after the method has been
 * provided.
 */
let camera: (check: { orderNo: string; compareType: string; faceId: string }) => unknown;

const seen = { sign: '', liveRate: '99.0', similarity: '98.0', userImageString: '' };
const me = () => services.world.named('陈默');
const words = () => vi.mocked(toasts.showToastWidget).mock.calls.map(([first]) => first);

beforeAll(async () => {
  services = await startServices({ port: 0 });
  const address = services.address.slice(0, -1);
  settings.server = address;
  settings.hosts = { ...hosts, cert: address, tencentVerify: address };
  provideMethods('tesmar_faceverify', () => ({
    openCloudFaceService: (check) => camera(check),
    verifyId: () => true,
  }));
});
afterAll(async () => {
  settings.server = server;
  settings.hosts = hosts;
  await services.server.close();
});
beforeEach(() => {
  const person = me();
  if (!person) throw new Error('nobody to certify');
  // Undoes what an earlier certification left behind; otherwise auth_stage could already be 4
  // here.
  Object.assign(person, { auth_stage: 2, face_info: { reality: 0 } });
  Dadavav.instance.currentLogonUser = new UserInfo({ id: person.id, session: services.world.logIn(person.id) });
  vi.spyOn(toasts, 'showToastWidget').mockReturnValue();
  // The orderNo must be echoed, because the manager sends the one from this result on to the
  // server. It doesn't read isSuccess, so false still leads to a certified face.
  camera = ({ orderNo }) => ({ ...seen, isSuccess: false, orderNo }); // the server decides
});
afterEach(() => {
  services.world.faults.clear();
  riskControlManager.removeFromRisk(me()?.id ?? 0);
  Dadavav.instance.currentLogonUser = undefined;
});

test('a face is certified, and a toast tells the outcome', async () => {
  const heard = vi.fn();
  emiter.on('refreshBindAttest', heard);
  await manager.beginFaceVerify();
  emiter.off('refreshBindAttest', heard);
  expect([words(), heard.mock.calls.length, me()?.face_info]).toEqual([
    ['真人认证已通过'],
    1,
    { reality: 1, score: 95 },
  ]);
});

test('a name is certified, and the account’s risk is cleared', async () => {
  // Level 2 is what triggers the wash. The manager reads the risk before its first request, and
  // removes it once the comparison and the wash are accepted.
  riskControlManager.setRisk(Risk.fromJson({ level: 2, request_id: 'r' }), me()?.id ?? 0);
  const wash = vi.spyOn(certificationAction, 'wash');
  const answer = await manager.beginFaceVerifyWithIDCard('陈默', ID, 'WASH_WHITE');
  expect([answer.errorCode, answer.data?.auth_stage, words()]).toEqual([0, 4, []]);
  expect([wash.mock.calls.length, riskControlManager.inRisk]).toEqual([1, undefined]);
});

/**
 * Code 0 passes as success, so it is the missing faceId that ends this check, before the camera
 * opens.
 */
const NO_FACE = { at: '/api/server/getfaceid', body: '{"code": 0, "result": {"bizSeqNo": "1"}}' };

// A positive code shows the server's words, as 5 does, but 3712 goes back to the caller without a
// toast. An empty body falls back to the manager's own text. Of the camera's errors, -1 counts as
// cancelled and isn't reported, while 41 is.
test.each<[string, fault: object | undefined, failure: unknown, code: number, told: string[], reports: string[]]>([
  ['a refused identity', { code: 5, message: '证件号码不正确' }, undefined, -1, ['证件号码不正确'], []],
  ['one that the caller deals with', { code: 3712, message: '已被使用' }, undefined, 3712, [], []],
  ['a server without an answer', { body: '' }, undefined, -1, ['获取签名出错，请重试'], []],
  ['no face to compare his with', NO_FACE, undefined, -1, ['获取faceId出错，请重试'], []],
  ['a user who turns back', undefined, new PlatformError('-1', '用户取消'), -1, ['用户取消'], []],
  ['a broken camera', undefined, new PlatformError('41', '相机不可用'), -1, ['相机不可用'], ['相机不可用']],
  ['an odd result', undefined, { liveRate: 99 }, -1, ['认证失败，请重试'], []],
])('%s ends the check of a name', async (_, fault, failure, code, told, reports) => {
  const upload = vi.spyOn(certificationAction, 'uploadComparison');
  if (fault) services.world.faults.order({ at: '/api/user/profile/verify_check', times: 1, ...fault });
  if (failure)
    camera = () => {
      if (failure instanceof Error) throw failure;
      return failure;
    };
  const answer = await manager.beginFaceVerifyWithIDCard('陈默', ID, 'REAL_NAME_AUTH');
  expect([answer.errorCode, words()]).toEqual([code, told]);
  // Only a failed comparison carries a reason; a successful upload would appear here as undefined.
  expect(upload.mock.calls.map(([, , outcome]) => outcome.why)).toEqual(reports);
  expect(me()?.auth_stage).toBe(2);
});

test.each([
  [undefined, ID, false, '用户姓名不能为空'],
  ['陈默', '', false, '用户证件号不能为空'],
  ['陈默', ID, true, undefined],
])('%s with the number %s', async (name, idNo, isGood, told) => {
  expect([await manager.verifyId(name, idNo), words()[0]]).toEqual([isGood, told]);
});
