import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { Json } from '#/base/record';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { UserConfigManager } from '#/control/config/user_config_manager';
import { UserConfigModel } from '#/model/user_config';
import { imClient } from '#/platform/im/im_client';
import { ConnectionStatus, type ImMessage } from '#/platform/im/types';
import * as conn from './conn_sdk';
import { globalBroadcastAgent as agent } from './global_broadcast_agent';
import { SystemMsgRoomAgent } from './system_msg_room_agent';

const config = DorvZTConfigManager.instance;
let done: string[];
let status: number;

beforeEach(() => {
  done = [];
  status = ConnectionStatus.Connected;
  UserConfigManager.instance.userConfigModel = new UserConfigModel({ systemMessageRoomId: 'system' });
  vi.spyOn(imClient, 'getConnectionStatus').mockImplementation(async () => status);
  vi.spyOn(imClient, 'joinChatRoom').mockImplementation((room) => void done.push(`join ${room}`));
  vi.spyOn(imClient, 'quitChatRoom').mockImplementation((room) => void done.push(`quit ${room}`));
  vi.spyOn(conn, 'initConnsdk').mockImplementation(() => {});
  vi.spyOn(conn, 'connSDKLogin').mockImplementation(() => void done.push('log in'));
  vi.spyOn(conn, 'connSDKLogout').mockImplementation(() => void done.push('log out'));
});
afterEach(() => {
  agent.disConnect();
  config.globalBroadcastConfig = {};
});

const connect = async () => {
  agent.connect();
  await new Promise((settled) => setTimeout(settled));
};
const joined = (code = 0, room = 'system') => SystemMsgRoomAgent.onSysMsgRoomJoined(room, code);

test.each<[told: Json, ways: string[], connected: boolean]>([
  [{}, ['join system'], true],
  [{ global_broadcast_config: 'zq', connsdk_init: 0 }, [], false],
  [{ global_broadcast_config: 'zq', connsdk_init: 1 }, ['log in'], true],
  [{ global_broadcast_config: 'both', connsdk_init: 1 }, ['log in', 'join system'], true],
  [{ global_broadcast_config: 'pigeon' }, [], false],
])('the configuration %j selects the channels', async (told, ways, isConnected) => {
  config.globalBroadcastConfig = told;
  for (let i = 0; i < 2; i++) await connect();
  joined();
  expect([done, agent.isConnected()]).toEqual([ways, isConnected]);
  agent.disConnect();
  expect(agent.isConnected()).toBe(false);
  expect(done.length).toBe(2 * ways.length);
});

test('joining the system room is tried four times, and again after the next connection', async () => {
  await connect();
  for (let i = 0; i < 4; i++) {
    joined(1);
    await new Promise((settled) => setTimeout(settled));
  }
  expect(done).toEqual(Array(4).fill('join system'));
  await connect();
  joined();
  expect([done.length, agent.isConnected('rc')]).toEqual([5, true]);
});

test('the system room is only joined with a connection', async () => {
  status = ConnectionStatus.Connecting;
  await connect();
  expect(done).toEqual([]);
  status = ConnectionStatus.Connected;
  await connect();
  expect(done).toEqual(['join system']);
});

test('a message from the system room proves that the user is in it', async () => {
  await connect();
  agent.verifyResetRCConnect({ targetId: '880001' } as ImMessage);
  expect(agent.isConnected('rc')).toBe(false);
  agent.verifyResetRCConnect({ targetId: 'system' } as ImMessage);
  expect(agent.isConnected('rc')).toBe(true);
});
