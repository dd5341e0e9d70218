import { beforeEach, expect, test, vi } from 'vitest';
import { nav, openApp } from '#/base/navigation';
import { router } from '#/features/links/router';
import { WebPageDialog } from '#/features/web/web_page_dialog';
import { Scanned } from './scanned';

const PAGE = 'https://site.cn/p';

beforeEach(() => {
  const page = { view: () => null };
  const pages = ['/index', '/code_scanner', '/webview/titled', '/headless_h5_page'];
  openApp(Object.fromEntries(pages.map((name) => [name, page])), '/index');
  void nav.push('/code_scanner');
});

test.each<[text: string, liveId: string | undefined, page: string, args: unknown]>([
  [PAGE, undefined, '/headless_h5_page', { page_url: PAGE }],
  [`${PAGE}#top`, 'l1', '/headless_h5_page', { page_url: `${PAGE}?live_id=l1#top` }],
  [
    `${PAGE}?view_mode=with_title`,
    undefined,
    '/webview/titled',
    { title: '默认标题', webUrl: `${PAGE}?view_mode=with_title` },
  ],
  ['javascript:alert(1)', undefined, '/code_scanner', undefined],
  [`${PAGE}?a=%zz`, undefined, '/code_scanner', undefined],
  ['你好', 'l1', '/code_scanner', undefined],
])('%s in the room %s', (text, liveId, name, args) => {
  new Scanned(nav.current, liveId).read(text);
  expect(nav.stack.map((route) => [route.name, route.args])).toEqual([
    ['/index', undefined],
    [name, args],
  ]);
});

test('half a page lies over what was open before the scanner', () => {
  const show = vi.spyOn(WebPageDialog, 'show').mockResolvedValue();
  new Scanned(nav.current).read(`${PAGE}?view_mode=half_screen`);
  expect([nav.current.name, show.mock.calls.length]).toEqual(['/index', 1]);
});

test('a code that stays before the camera opens its link once', () => {
  const follow = vi.spyOn(router, 'handlePushUri').mockResolvedValue();
  const scanned = new Scanned(nav.current, 'l1');
  for (let reading = 0; reading < 3; reading++) scanned.read('quelvar://com.tesmar.morva/enter_room?room_id=7');
  expect(follow.mock.calls.map(([uri]) => uri)).toEqual(['quelvar://com.tesmar.morva/enter_room?room_id=7&live_id=l1']);
});
