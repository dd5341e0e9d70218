import { AppleAuthenticationScope, isAvailableAsync, signInAsync } from 'expo-apple-authentication';
import { utf8 } from '#/base/crypto';
import { provideMethods } from '#/platform/channel';
import { type AppleRequests, authorized, cancelled } from './apple_answers';

const SCOPES: Record<string, AppleAuthenticationScope> = {
  email: AppleAuthenticationScope.EMAIL,
  full_name: AppleAuthenticationScope.FULL_NAME,
};

provideMethods('sign_in_app', () => ({
  isAvailable: async () => ({ isAvailable: (await isAvailableAsync()) ? 1 : 0 }),

  async signInApp({ requests: [request] }: AppleRequests) {
    try {
      const scopes = request?.requestedScopes ?? [];
      const given = await signInAsync({ requestedScopes: scopes.flatMap((scope) => SCOPES[scope] ?? []) });
      return authorized({
        ...given,
        identityToken: utf8(given.identityToken ?? ''),
        authorizationCode: utf8(given.authorizationCode ?? ''),
        authorizedScopes: scopes,
      });
    } catch (error) {
      const { code, message } = error as { code?: string; message?: string };
      if (code === 'ERR_REQUEST_CANCELED') return cancelled;
      return { status: 'error', code: -1, domain: code ?? '', localizedFailureReason: message ?? '' };
    }
  },
}));
