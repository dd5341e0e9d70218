/*
 * Checks that canPayPrivateMinute answers for a member with free minutes without waiting for the
 * price config.
 */
import { expect, test, vi } from 'vitest';
import { roomAction } from '#/api/room_action';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { PrivateVipManager } from '#/features/private_vip/private_vip_manager';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { UserInfo } from '#/model/user';
import { canPayPrivateMinute } from './private_price';

const host = 1;

test('whose membership pays for all his minutes waits for no price', async () => {
  // Male and not the host (7 against 1), or the answer would be true before any request.
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7, gender: Gender.male });
  // Never settles, so awaiting the price would hang.
  vi.spyOn(DorvZTConfigManager.instance, 'queryPrivateRoomJoinLiveConfig').mockReturnValue(new Promise(() => {}));
  vi.spyOn(PrivateVipManager.instance, 'freeMinutesWith').mockResolvedValue(3);
  vi.spyOn(roomAction, 'doGetLinkCardCount').mockResolvedValue(0);
  // A hanging check loses to the timer and yields 'waits'.
  expect(await Promise.race([canPayPrivateMinute(host), new Promise((end) => setTimeout(end, 100, 'waits'))])).toBe(
    true,
  );
});
