import { DorvZTConfigManager } from '#/control/config/remote_config';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';

/** What a minute costs the user; women pay nothing. */
export function priceOfMinute(): string | undefined {
  if (Dadavav.instance.currentLogonUser?.gender === Gender.female) return;
  return `${DorvZTConfigManager.instance.companyRoomCostPerMinute}钻/分钟`;
}
