import { afterAll, expect, test, vi } from 'vitest';
import { WebSocket } from 'ws';
import { settings } from '#/config/settings';
import { MethodChannel } from '#/platform/channel';
import '#/platform/conn/long_connection';
import { Server } from '../server';
import { World } from '../world/world';
import { attachConnection } from './conn_service';

Object.assign(globalThis, { WebSocket }); // the connection goes on after the test
afterAll(() => void Reflect.deleteProperty(globalThis, 'WebSocket'));
const until = (check: () => void) => vi.waitFor(check, { timeout: 3000, interval: 10 });

test('apps hear their scenes while they are logged in, also after a break', async () => {
  const [server, world, heard] = [new Server(), new World(), [] as [name: string, args: unknown][]];
  attachConnection(server, world);
  const port = await server.listen({ port: 0 });
  settings.conn.url = `ws://localhost:${port}/conn`;

  const common = new MethodChannel('com.dorv.besk/common_plugin');
  const scenes = new MethodChannel('com.dorv.besk/connsdk_plugin');
  for (const channel of [common, scenes]) channel.setHandler(async (method, args) => heard.push([method, args]));
  const told = (subscribeID: string, content: string) => ['subscribeMessageCallBack', { subscribeID, content }];

  await common.invoke('build', { appKey: 'morva', cv: '1', session: 1, host: '', testHost: '', isPublicEnv: 1 });
  expect(await scenes.invoke('subscribeGlobalBroadcast')).toBe(true);
  expect(await scenes.invoke('subscribeMessage', { subscribeID: '880001' })).toBe(true);
  await common.invoke('userDidLogin', { userID: 100021, session: 'somebody else’s' });
  await until(() => expect(heard).toContainEqual(['onLoginResult', { success: false }]));
  expect(heard[0]).toEqual(['onConnectSuccess', { addr: settings.conn.url, cost: expect.any(Number) }]);
  world.scenes.broadcast('global', 'nobody may hear this');

  await common.invoke('userDidLogin', { userID: 100021, session: world.logIn(100021) });
  await until(() => expect(heard.at(-1)).toEqual(['onLoginResult', { success: true }]));
  world.scenes.broadcast('880001', { body: { ctrl: 102, extra: '{}' } });
  world.scenes.broadcast('880002', 'another room');
  world.scenes.broadcast('global', '不是 JSON');
  await until(() => expect(heard.at(-1)).toEqual(told('global', '不是 JSON')));

  world.faults.order({ at: 'conn', action: 'cut' });
  await until(() =>
    expect(heard.slice(-3).map(([name]) => name)).toEqual(['onConnectBreak', 'onConnectSuccess', 'onLoginResult']),
  );
  expect(await scenes.invoke('unsubscribeGlobalBroadcast')).toBe(true);
  world.scenes.broadcast('global', 'too late');
  world.scenes.broadcast('880001', '再见');
  await until(() => expect(heard.at(-1)).toEqual(told('880001', '再见')));
  expect(heard.filter(([name]) => name === 'subscribeMessageCallBack')).toEqual([
    told('880001', '{"body":{"ctrl":102,"extra":"{}"}}'),
    told('global', '不是 JSON'),
    told('880001', '再见'),
  ]);
  await server.close();
});
