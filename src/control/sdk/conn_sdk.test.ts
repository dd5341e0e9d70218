import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import * as floats from '#/control/message/global_float';
import { Dadavav } from '#/model/dadavav';
import { UserInfo } from '#/model/user';
import { type CallBack, provideMethods } from '#/platform/channel';
import { connSDKLogin, connSDKLogout, initConnsdk, subscribeZTMessage } from './conn_sdk';

/** What the phone was asked for. */
const asked: unknown[] = [];
let tell: CallBack;
let _tellState: CallBack;

const half = (...methods: string[]) =>
  Object.fromEntries(methods.map((method) => [method, (args: unknown) => asked.push([method, args])]));
provideMethods('com.dorv.besk/common_plugin', (callBack) => {
  _tellState = callBack;
  return half('build', 'userDidLogin', 'userDidLogout');
});
provideMethods('com.dorv.besk/connsdk_plugin', (callBack) => {
  tell = callBack;
  return half('subscribeMessage', 'unsubscribeMessage', 'subscribeGlobalBroadcast', 'unsubscribeGlobalBroadcast');
});

const say = (subscribeID: string, content: string) => tell('subscribeMessageCallBack', { subscribeID, content });

beforeEach(() => {
  Dadavav.instance.currentLogonUser = new UserInfo({ id: 3, token: 't' });
  initConnsdk();
  asked.length = 0;
});
afterEach(() => {
  connSDKLogout();
  Dadavav.instance.currentLogonUser = undefined;
});

test('a scene can have several listeners, and is unsubscribed with the last of them', async () => {
  const heard: string[] = [];
  const fail = () => {
    throw new Error('oops');
  };
  const endRoom = subscribeZTMessage('r1', fail);
  const endPage = subscribeZTMessage('r1', (content) => heard.push(content));
  await say('r1', 'a');
  await say('r2', 'b');
  endRoom();
  endRoom();
  await say('r1', 'c');
  endPage();
  await say('r1', 'd');
  expect(heard).toEqual(['a', 'c']);
  expect(asked).toEqual([
    ['subscribeMessage', { subscribeID: 'r1' }],
    ['unsubscribeMessage', { subscribeID: 'r1' }],
  ]);
});

test('the long connection is logged out also after the current user was unset', async () => {
  const received = vi.spyOn(floats, 'receiveConnMessage').mockResolvedValue();
  connSDKLogin();
  await say('global', 'x');
  Dadavav.instance.currentLogonUser = undefined;
  connSDKLogout();
  await say('global', 'y');
  connSDKLogin();
  await Promise.resolve();
  expect(received).toHaveBeenCalledExactlyOnceWith('x');
  expect(asked).toEqual([
    ['userDidLogin', { userID: 3, session: 't' }],
    ['subscribeGlobalBroadcast', undefined],
    ['unsubscribeGlobalBroadcast', undefined],
    ['userDidLogout', 3],
  ]);
});
