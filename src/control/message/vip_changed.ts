import { emiter } from '#/base/events';
import {
  VipPrivilegeAdjustSecondStageTrack as byOffer,
  VipPrivilegeAdjustFistStageTrack as bySource,
} from '#/control/track/track_vip';
import { Dadavav } from '#/model/dadavav';
import { decodeExtraJson } from '#/model/extra_json';
import type { PrivateMessageCtrl } from './messages';

declare module '#/base/events' {
  interface AppEvents {
    /** The user has become a member, or is one no more. */
    vip_status_changed: undefined;
  }
}

/** What may have changed about the user, by the server's number for it. */
const VIP = 8;

/** The server has written something else into the user's record. */
export async function onUserDataChanged({ extra }: PrivateMessageCtrl) {
  if (decodeExtraJson(extra).changed_type !== VIP) return;
  await Dadavav.instance.doUpdateCurrentLoginUserInfo();
  emiter.emit('vip_status_changed');
  bySource.trackBuySuccessful(bySource.fromPage);
  byOffer.trackBuySuccessful(Dadavav.instance.activityType);
}
