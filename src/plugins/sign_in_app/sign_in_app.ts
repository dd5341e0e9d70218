import { isMap } from '#/base/record';
import { MethodChannel } from '#/platform/channel';
import { hostPlatform } from '#/platform/host';

const channel = new MethodChannel('sign_in_app');

interface AppleIdRequest {
  requestedOperation: 'login';
  requestedScopes: ('email' | 'full_name')[];
}

type AuthorizationResult =
  | { status: 'authorized'; credential: AppleIdCredential }
  | { status: 'error'; localizedFailureReason?: string }
  | { status: 'cancelled' };

interface AppleIdCredential {
  user?: string;
  /** For the server, which verifies it with Apple. */
  authorizationCode: Uint8Array;
}

const CANCELLED = '用户取消了授权请求';

/** Sign in with Apple, which only iPhones have. */
export const SignInApp = {
  async signInAppIsAvailable(): Promise<boolean> {
    if (hostPlatform() !== 'ios') return false;
    const answer = await channel.invoke<{ isAvailable?: number } | undefined>('isAvailable');
    return answer?.isAvailable === 1;
  },

  async signInApp(request: AppleIdRequest): Promise<AuthorizationResult> {
    const requests = [{ requestType: 'AppleIdRequest', user: null, ...request }];
    const answer = await channel.invoke<unknown>('signInApp', { requests });
    const { status, credentialType, credential, localizedFailureReason: reason } = isMap(answer) ? answer : {};
    if (status === 'authorized' && credentialType === 'ASAuthorizationAppleIDCredential' && isCredential(credential))
      return { status, credential };
    if (reason === CANCELLED) return { status: 'cancelled' };
    return { status: 'error', localizedFailureReason: typeof reason === 'string' ? reason : undefined };
  },
};

/** Apple can also return a stored password, which the app doesn't use. */
const isCredential = (value: unknown): value is AppleIdCredential =>
  isMap(value) && value.authorizationCode instanceof Uint8Array;
