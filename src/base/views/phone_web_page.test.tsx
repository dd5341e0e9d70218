import { runInNewContext } from 'node:vm';
import { act, fireEvent, render, screen } from '@testing-library/react';
import { useEffect } from 'react';
import type { WebViewProps } from 'react-native-webview';
import { beforeEach, expect, test, vi } from 'vitest';
import { settings } from '#/config/settings';
import { connectivity } from '#/platform/device/connectivity';
import * as outside from '#/platform/device/open_outside';
import { WebPage } from './web_page.tsx';

/** What the system's view is given, and how many there have been. */
const view = vi.hoisted(() => ({ props: {} as WebViewProps & { ref: object }, count: 0 }));
vi.mock('react-native-webview', () => ({
  WebView(props: typeof view.props) {
    view.props = props;
    useEffect(() => void view.count++, []);
    return null;
  },
}));

const [house] = settings.web.trusted;

beforeEach(() => {
  view.count = 0;
  render(<WebPage url={`${house}/rules`} />);
});

test.each([
  ['onError', {}],
  ['onHttpError', { nativeEvent: { statusCode: 502 } }],
] as const)('a page that doesn’t load says so after %s, and comes at a tap', (event, failure) => {
  act(() => view.props.onNavigationStateChange?.({ url: 'chrome-error://chromewebdata/' } as never)); // Android's own
  act(() => view.props[event]?.(failure as never));
  fireEvent.click(screen.getByText('网页没有加载出来，点击重试'));
  expect(view.count).toBe(2);
});

test('a page that didn’t load comes by itself when there is a network, also a small one', () => {
  const listeners = vi.spyOn(connectivity, 'onChange').mockReturnValue(() => {}).mock.calls;
  render(<WebPage url={`${house}/pendant`} isSmall />);
  act(() => view.props.onError?.({} as never));
  expect(view.count).toBe(2);
  act(() => listeners.at(-1)?.[0]('wifi'));
  expect(view.count).toBe(3);
});

test('a page speaks to the app, and no foreign frame in its name', () => {
  const hear = vi.fn();
  render(<WebPage url={`${house}/rules`} channels={{ QVBridge: hear }} />);
  const receive = (data: string) => view.props.onMessage?.({ nativeEvent: { data, url: `${house}/rules` } } as never);
  const window = { ReactNativeWebView: { postMessage: receive }, QVBridge: { postMessage: (_: string) => {} } };
  runInNewContext(view.props.injectedJavaScriptBeforeContentLoaded ?? '', { window });
  window.QVBridge.postMessage('page');
  receive('["QVBridge","frame"]');
  expect(hear.mock.calls).toEqual([['page', house]]);
});

test.each(['onRenderProcessGone', 'onContentProcessDidTerminate'] as const)('a page begins anew after %s', (event) => {
  act(() => view.props[event]?.({} as never));
  expect(view.count).toBe(2);
});

test.each([
  ['tel:10086', true, ['tel:10086']],
  ['alipays://pay?order=1', false, ['alipays://pay?order=1']],
  [`${house}/more`, true, []],
  ['https://elsewhere.example/', false, []],
])('a link to %s opens where it belongs', (url, isTopFrame, opened) => {
  const openOutside = vi.spyOn(outside, 'openOutside').mockResolvedValue(true);
  const stays = view.props.onShouldStartLoadWithRequest?.({ url, isTopFrame } as never);
  expect([stays, openOutside.mock.calls.flat()]).toEqual([!opened.length, opened]);
  expect(view.props.originWhitelist).toEqual(['*']); // it asks about no other
});

test('a link that wants a window of its own opens where any other does', () => {
  const openOutside = vi.spyOn(outside, 'openOutside').mockResolvedValue(true);
  const injectJavaScript = vi.fn();
  Object.assign(view.props.ref, { current: { injectJavaScript } });
  for (const targetUrl of [`${house}/more`, 'https://elsewhere.example/'])
    view.props.onOpenWindow?.({ nativeEvent: { targetUrl } } as never);
  expect(injectJavaScript.mock.calls).toEqual([[expect.stringContaining(`"${house}/more"`)]]);
  expect(openOutside.mock.calls).toEqual([['https://elsewhere.example/']]);
});
