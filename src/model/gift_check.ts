import { md5Hex } from '#/base/crypto';
import { settings } from '#/config/settings';

/** Signs who gets a gift, in whose room and when. */
export const giftCheck = (session: string, receivers: readonly number[], anchorId: number, seconds: number) =>
  md5Hex(session + receivers.join(',') + anchorId + seconds + settings.http.giftSalt);
