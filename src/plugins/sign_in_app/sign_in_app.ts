import { MethodChannel } from '#/platform/channel';
import { hostPlatform } from '#/platform/host';

const channel = new MethodChannel('sign_in_app');

interface AppleIdRequest {
  requestedOperation: 'login';
  requestedScopes: ('email' | 'full_name')[];
}

export type AuthorizationResult =
  | { status: 'authorized'; credential: AppleIdCredential }
  | { status: 'error'; localizedFailureReason?: string }
  | { status: 'cancelled' };

interface AppleIdCredential {
  user: string;
  /** For the server, which has Apple confirm it. */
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
    const answer = await channel.invoke<AuthorizationResult>('signInApp', { requests });
    const isCancelled = answer.status === 'error' && answer.localizedFailureReason === CANCELLED;
    return isCancelled ? { status: 'cancelled' } : answer;
  },
};
