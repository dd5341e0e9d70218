import { expect, test, vi } from 'vitest';
import { registry, wakeUp } from '#/base/controller';
import { emiter } from '#/base/events';
import { nav, openApp } from '#/base/navigation';
import { setRcUser } from '#/control/sdk/sdk_adapter';
import { RoomAgent } from '#/features/room/room_agent';
import { Dadavav } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import { imClient } from '#/platform/im/im_client';
import { connectBy } from './test_network';
import { as, services, world } from './test_services';
import { appear, enter } from './test_stories';

const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000);
const PAGES = ['/index', '/company_room', '/live_stop', '/host_live_stop'];
const HOUR = 3600;

test.each([
  ['a viewer', 'is still there', '/company_room'],
  ['a viewer', 'is over', '/live_stop'],
  ['the host', 'is over', '/host_live_stop'],
])('%s comes back after an hour without network to a room that %s', async (who, how, page) => {
  vi.useFakeTimers();
  openApp(Object.fromEntries(PAGES.map((name) => [name, { view: () => null }])), '/index');
  const networks = connectBy(services.server);
  const me = as(world.settle(`${who}${how}`, 1));
  const other = world.settle(`别人${who}${how}`, 2);
  void setRcUser(Object.assign(Dadavav.instance.currentLogonUser as UserInfo, { rcToken: world.issueToken(me.id) }));
  await pass(2);
  const owner = who === 'the host' ? me : other;
  const coming = enter(me, owner, 'LIVE', (opened) => owner === other && appear(opened, other, 0));
  await pass(5);
  const { place, room } = await coming;

  Dadavav.instance.appLifecycleState = 'paused';
  emiter.emit('app_lifecycle_paused');
  void networks.own.cut(HOUR);
  await pass(HOUR / 2);
  if (how === 'is over') world.rooms.close(place.id);
  await pass(HOUR / 2);
  Dadavav.instance.appLifecycleState = 'resumed';
  wakeUp();
  emiter.emit('app_lifecycle_resumed');
  await pass(20);
  expect([nav.current.name, room.isRegistered]).toEqual([page, how !== 'is over']);

  void RoomAgent.leaveAllRoom();
  await pass(10);
  registry.clear();
  await imClient.disconnect(false);
});
