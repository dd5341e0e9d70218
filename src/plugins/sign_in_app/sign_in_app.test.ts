import { expect, test, vi } from 'vitest';
import { provideMethods } from '#/platform/channel';
import { SignInApp } from './sign_in_app';

const authorizationCode = new Uint8Array([1]);
const apple = { status: 'authorized', credentialType: 'ASAuthorizationAppleIDCredential' };

test.each([
  [
    { ...apple, credential: { authorizationCode } },
    { status: 'authorized', credential: { authorizationCode } },
  ],
  [{ ...apple, credential: {} }, { status: 'error' }],
  [{ ...apple, credentialType: 'ASPasswordCredential', credential: { authorizationCode } }, { status: 'error' }],
  [{ status: 'error', localizedFailureReason: '用户取消了授权请求' }, { status: 'cancelled' }],
  [
    { status: 'error', localizedFailureReason: '网络' },
    { status: 'error', localizedFailureReason: '网络' },
  ],
  [undefined, { status: 'error' }],
])('Apple’s answer %o is read', async (answer, result) => {
  provideMethods('sign_in_app', () => ({ signInApp: () => answer }));
  expect(await SignInApp.signInApp({ requestedOperation: 'login', requestedScopes: [] })).toEqual(result);
});

test.each([
  ['ios', { isAvailable: 1 }, true],
  ['ios', { isAvailable: 0 }, false],
  ['ios', undefined, false],
  ['android', { isAvailable: 1 }, false],
])('whether Apple’s login is available on %s with the answer %o', async (os, answer, result) => {
  vi.stubGlobal('location', new URL(`http://localhost/?os=${os}`));
  provideMethods('sign_in_app', () => ({ isAvailable: () => answer }));
  expect(await SignInApp.signInAppIsAvailable()).toBe(result);
});
