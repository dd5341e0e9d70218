import { utf8 } from '#/base/crypto';
import { provideMethods } from '#/platform/channel';
import { askVendor } from '#/platform/vendor/ask_vendor';
import { type AppleRequests, authorized, cancelled } from './apple_answers';

provideMethods('sign_in_app', () => ({
  isAvailable: () => ({ isAvailable: 1 }),

  async signInApp({ requests: [request] }: AppleRequests) {
    const answer = await askVendor<{ code: string; user: string }>('apple', 'login');
    if (!answer) return cancelled;
    const authorizationCode = utf8(answer.code);
    const authorizedScopes = request?.requestedScopes ?? [];
    return authorized({ user: answer.user, authorizationCode, identityToken: authorizationCode, authorizedScopes });
  },
}));
