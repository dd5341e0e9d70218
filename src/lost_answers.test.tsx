import { act, render } from '@testing-library/react';
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { nav, openApp } from '#/base/navigation';
import { Navigator } from '#/base/navigator/navigator';
import { Gender } from '#/model/gender';
import { Group } from '#/model/group';
import { UserInfo } from '#/model/user';
import { UserBase } from '#/model/user_base';
import { imClient } from '#/platform/im/im_client';
import '#/platform/channels/notices';
import { as, services } from '../sandbox/test_services';
import { routes } from './routes';

const [HOST, MEMBER] = [100001, 100023];
const host = () => new UserInfo({ id: HOST, gender: Gender.female, nick: '红娘晓月' });
const club = () => new Group({ gid: 3001, owner: new UserBase({ uid: HOST }) });

/** What a page is opened with, and by whom. */
const pages: [name: keyof typeof routes, args?: () => object, by?: number][] = [
  ['/corner/index', () => ({ target_group: club() })],
  ['/corner/index', () => ({ target_group: club() }), HOST],
  ['/corner/user_list', () => ({ target_group: club() }), HOST],
  ['/corner_screen', () => ({ target_group: club() }), HOST],
  ['/blind_date_bar/create', () => ({ source_page: 'edit', group_id: 3001 }), HOST],
  ['/blind_date_bar/member_manager', () => ({ group: club() }), HOST],
  ['/guild_page', undefined, HOST],
  ['/im_screen', () => ({ target_userinfo: host() })],
  ['/user_data_page', () => ({ target_userinfo: host() })],
  ['/user_dynamics_page', () => ({ target_userinfo: host() })],
  ['/guard_list', () => ({ user_info: host() })],
  ['/personal/matchmaker/evaluation', () => ({ host_id: HOST })],
  ['/personal/index'],
  ['/personal/wallet'],
  ['/personal/profit'],
  ['/personal/activity/package'],
  ['/personal/call_history'],
  ['/personal/match_maker_reward', undefined, HOST],
  ['/money_record'],
  ['/matchmaker_exclusive_vip', undefined, HOST],
  ['/user_exclusive_matchmaker'],
  ['/friends_page'],
  ['/set_friend_gift'],
  ['/social_new_visitor'],
  ['/social_visitor'],
  ['/social_follow_me'],
  ['/social_like_me'],
  ['/blind_like_me'],
  ['/dynamics/mine', () => ({ user_id: HOST })],
  ['/dynamics/notice'],
  ['/live_dating'],
  ['/new_chat_room_list'],
  ['/privacySetupPage'],
  ['/pullBlackPage'],
];

/** What a page may say in the place of what is missing. */
const MISSING = /…|没有加载出来|没有更新|重试|请稍后/;
/** Milliseconds without a request after which a page has all that it asks for. */
const QUIET = 60;

/** The request that gets no answer now, or waits for one. */
let lost = '';
let late = '';
let asked = new Set<string>();
let busyAt = 0;
let open = 0;

const { happyDOM } = window as unknown as { happyDOM: { setURL(url: string): void } };
const home = location.href;
beforeAll(() => happyDOM.setURL(services.address)); // browsers ask no other server
afterAll(() => happyDOM.setURL(home));
beforeEach(() => {
  const { fetch } = globalThis;
  vi.spyOn(globalThis, 'fetch').mockImplementation(async (...request) => {
    const { pathname } = new URL(String(request[0]));
    asked.add(pathname);
    busyAt = Date.now();
    if (pathname === lost) throw Error('lost');
    if (pathname === late) return new Promise(() => {});
    open++;
    return fetch(...request).finally(() => {
      open--;
      busyAt = Date.now();
    });
  });
  vi.spyOn(Element.prototype, 'animate').mockImplementation(() => ({ cancel() {} }) as Animation);
  vi.spyOn(imClient, 'getHistory').mockResolvedValue([]);
  vi.spyOn(imClient, 'getRemoteHistory').mockResolvedValue({ code: 0, messages: [] });
  vi.spyOn(imClient, 'getConversation').mockResolvedValue(null);
  vi.spyOn(imClient, 'clearUnread').mockResolvedValue(true);
  vi.spyOn(imClient, 'send').mockResolvedValue(null);
});

const pause = (ms: number) => act(() => new Promise<void>((done) => void setTimeout(done, ms)));

/** Each by itself, with what stands in the middle of it. */
function sentences(): string[] {
  const says = (element: Element) => [...element.childNodes].some(({ nodeType }) => nodeType === Node.TEXT_NODE);
  const all = [...document.body.querySelectorAll('*')].filter(says);
  return all.filter(({ parentElement }) => !parentElement || !says(parentElement)).map((one) => one.textContent ?? '');
}

test.each(pages)(
  '%s says nothing untrue where an answer is lost or late',
  async (name, args = () => ({}), by = MEMBER) => {
    as({ id: by, gender: by === HOST ? Gender.female : Gender.male });
    openApp({ ...routes, '/index': { view: () => null } } as never, '/index');
    render(<Navigator />);
    const look = async (without: { lost?: string; late?: string } = {}) => {
      ({ lost = '', late = '' } = without);
      asked = new Set();
      void nav.push(name, args() as never);
      await vi.waitFor(async () => {
        await pause(20);
        expect(sentences()).not.toEqual([]);
      });
      busyAt = Date.now();
      do await pause(20);
      while (open || Date.now() - busyAt < QUIET);
      const said = sentences();
      nav.popUntil('/index');
      await pause(0);
      return said;
    };
    const known = new Set([...(await look()), ...(await look())]);
    /** A sentence may lack its end. */
    const isKnown = (one: string) =>
      known.has(one) || (!/\d/.test(one) && [...known].some((all) => all.startsWith(one)));
    const untrue: Record<string, string[]> = {};
    for (const without of [...asked].flatMap((address) => [{ lost: address }, { late: address }])) {
      const news = async () => (await look(without)).filter((one) => !isKnown(one) && !MISSING.test(one));
      if (!(await news()).length) continue;
      for (const one of await look()) known.add(one); // time goes on, too
      const still = await news();
      if (still.length) untrue[JSON.stringify(without)] = still;
    }
    expect(untrue).toEqual({});
  },
  60_000,
);
