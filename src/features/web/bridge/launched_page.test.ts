import { beforeEach, expect, test, vi } from 'vitest';
import { settings } from '#/config/settings';
import { type CallBack, provideMethods } from '#/platform/channel';
import * as toasts from '#/utils/toast/toast_util';
import { WebviewUtil } from '../webview_util';
import { hearLaunchedPage } from './launched_page';
import './messages'; // loaded with the first message otherwise

const OWN = settings.web.service;
const calls: unknown[][] = [];
let say: CallBack;
provideMethods('com.tesmar.morva/webview', (callBack) => {
  say = callBack;
  const note = (name: string, answer?: unknown) => (about?: object) => {
    calls.push([name, about]);
    return answer;
  };
  return { canLaunch: note('canLaunch', true), launch: note('launch', true), closeWebView: note('closeWebView') };
});

beforeEach(() => {
  calls.length = 0;
  WebviewUtil.callHandler = hearLaunchedPage;
  vi.spyOn(toasts, 'showToastWidget').mockReturnValue();
});

test.each(['', ' https://a.cn/', 'HTTPS://a.cn/', 'file:///etc/hosts'])('"%s" never reaches the phone', async (url) => {
  await WebviewUtil.launchURL(url);
  expect(calls).toEqual([]);
});

test.each([
  [OWN, ['closeWebView']],
  ['https://other.site', []],
])('a launched page of %s that wants to be closed: %o', async (origin, names) => {
  await WebviewUtil.launchURL(`${OWN}/p`, { title: '规则', needShowNativeTitleBar: true });
  expect(calls.at(-1)).toEqual(['launch', expect.objectContaining({ url: `${OWN}/p`, title: '规则' })]);
  calls.length = 0;
  await say('javascriptChannelMessage', { message: '{"message": "closeAllWebview"}', origin });
  expect(calls.map(([name]) => name)).toEqual(names);
});
