import { beforeEach, expect, test, vi } from 'vitest';
import { nav, openApp } from '#/base/navigation';
import { RoomMessageCtrlType as Kind } from '#/control/message/ctrl_types';
import { RoomMessageCtrl } from '#/control/message/messages';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import type { ImMessage } from '#/platform/im/types';
import * as picture from '#/platform/picture';
import { react } from './reactions';
import { testRoom } from './test_room';

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(picture, 'fetchPicture').mockResolvedValue(true);
  openApp({ '/index': { view: () => null } }, '/index');
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 7 });
});

test('a host who turns her room again and again covers it for a moment only', async () => {
  const room = testRoom({ roomId: 'r', owner: 1 });
  let covered = 0;
  for (let second = 0; second < 20; second++) {
    const rcMsg = { targetId: 'r', senderUserId: '1' } as ImMessage;
    const extra = JSON.stringify({ scene: 1 });
    void react(room, new RoomMessageCtrl(rcMsg, new UserInfo({ id: 1 }), Kind.changeRoomScene, 'r', extra));
    await vi.advanceTimersByTimeAsync(500);
    if (nav.stack.length > 1) covered++;
    await vi.advanceTimersByTimeAsync(500);
  }
  expect(covered).toBe(1);
});
