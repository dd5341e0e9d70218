import { expect, test } from 'vitest';
import { settings } from '#/config/settings';
import { ActivityResource } from '#/model/activity_resource';
import { Gender } from '#/model/gender';
import { UserInfo } from '#/model/user';
import { Lover, UserBase } from '#/model/user_base';
import { HideInfo, VipInfoModel } from '#/model/user_details';
import { compositeRCSender, compositeSenderFromRCSender } from './sender';

const OWN = `${settings.pictures.hosts[0]}portrait/1.png`;
const frame = { scene: 'live', resource_set: { frame: [{ type: 0, url: 'frame.png' }] } };
const user = new UserInfo({
  id: 7,
  nick: '苏念',
  portrait: 'p.png',
  gender: Gender.female,
  albums: ['a.png'],
  age: 28,
  vipInfo: VipInfoModel.fromJson({ vip: { status: 1 } }),
  activityResource: ActivityResource.fromJson(frame),
  session: 'secret-1',
  rcToken: 'secret-2',
  token: 'secret-3',
});

test('a sender arrives with his profile, and without his credentials', () => {
  const sender = compositeRCSender(user);
  const profile = JSON.parse(sender?.extra ?? '');
  expect(sender).toMatchObject({ userId: '7', name: '苏念', portrait: 'p.png' });
  expect(sender?.extra).not.toContain('secret');
  expect(Object.keys(profile)).toHaveLength(40);
  expect(profile).toMatchObject({ gender: 1, portrait_frame: 'frame.png', local_user_ver: 4, lover: null });

  const received = compositeSenderFromRCSender(sender);
  const { id, nick, portrait, gender, albums, age, vipInfo } = user;
  expect(received).toMatchObject({ id, nick, portrait, gender, albums, age, vipInfo });
  expect(received).toMatchObject({ avatarFrameUrl: 'frame.png', canUsedDirectly: true });
});

test('no message tells whom somebody loves or guards who hides it', () => {
  const near = new UserInfo({
    id: 7,
    lover: Lover.fromJson({ uid: 8, nick: '江一舟', level: 1 }),
    guardWho: UserBase.fromJson({ uid: 9, nick: '林夏' }),
  });
  const toldWith = (hideInfo: Partial<HideInfo>) =>
    compositeRCSender(Object.assign(near, { hideInfo: new HideInfo(hideInfo) }))?.extra?.match(/江一舟|林夏/g);
  expect([toldWith({}), toldWith({ hideLover: 1 }), toldWith({ hideGuard: 1 })]).toEqual([
    ['江一舟', '林夏'],
    ['林夏'],
    ['江一舟'],
  ]);
});

test.each([
  ['no profile', ''],
  ['a profile that cannot be read', 'oops'],
  ['a profile of an older app', '{"age":null}'],
])('%s leaves the defaults', (_, extra) => {
  const received = compositeSenderFromRCSender({ userId: '7', name: '苏念', extra });
  expect(received).toMatchObject({ id: 7, nick: '苏念', portrait: '', age: 999, realAge: 999, defaultPortrait: 1 });
  expect(received).toMatchObject({ role: 0, albums: [], canUsedDirectly: false });
});

test('a wrong value costs only itself', () => {
  const extra = JSON.stringify({
    age: 'old',
    description: 3,
    vip_info: { vip: { status: 'x' } },
    albums: [1],
    height: 170,
  });
  const received = compositeSenderFromRCSender({ userId: '7', extra });
  expect(received).toMatchObject({ age: 999, description: '', vipInfo: undefined, albums: [], height: 170 });
});

test('a name keeps to its place', () => {
  const name = `\u202e苏念${'\u0301'.repeat(50)}${'。'.repeat(99)}`;
  expect(compositeSenderFromRCSender({ userId: '7', name })?.nick).toHaveLength(5);
});

test('nobody takes the name of the house, its portrait or a badge that it or a club gives', () => {
  const badges = ['官 方', '系统消息', '官\u00ad方认证', '平\u2060台巡查', '吧主', '管理'];
  const tag = ['心动嘉宾', ...badges].map((text) => ({ type: 1, text }));
  const extra = JSON.stringify({ local_user_ver: 4, activity_resource: { scene: 'live', resource_set: { tag } } });
  const posing = { name: '系统\u200b消息', portrait: 'images/social_system.png', extra };
  const user = compositeSenderFromRCSender({ userId: '7', ...posing });
  expect(user).toMatchObject({ nick: '', portrait: '', canUsedDirectly: false });
  expect(user?.activityResource?.resourceSet?.tag).toMatchObject([{ text: '心动嘉宾' }]);
  const { officialAccount } = settings;
  expect(compositeSenderFromRCSender({ userId: `${officialAccount}`, ...posing })?.nick).toBe('系统消息');
});

test.each(['file/0123.png', '/./fil%65/0123.png'])(
  'nobody wears a badge or frame that he has uploaded to %s',
  (path) => {
    const [place] = settings.pictures.hosts;
    const worn = (url: string) => ({
      scene: 'live',
      resource_set: { tag: [{ url }], medal: [{ url }], frame: [{ url }] },
    });
    const wearing = (url: string) => {
      const extra = JSON.stringify({ portrait_frame: url, albums: [url], activity_resource: worn(url) });
      const { activityResource, albums, avatarFrameUrl } = compositeSenderFromRCSender({ userId: '7', extra }) ?? {};
      const { tag, medal } = activityResource?.resourceSet ?? {};
      return [albums, [tag?.[0]?.toJson().url, medal?.[0]?.url, avatarFrameUrl]];
    };
    const own = `${place}${path}`;
    expect(wearing(own)).toEqual([[own], ['', undefined, '']]);
    expect(wearing(OWN)).toEqual([[OWN], [OWN, OWN, OWN]]);
  },
);

test.each(['https://spy.example/1.png', '//spy.example/1.png', '\t/\\spy.example', `https://spy.example/?${OWN}`])(
  'nobody learns by the picture %j who reads his words',
  (url) => {
    const profile = (url: string) => ({
      userId: '7',
      name: '苏念',
      portrait: url,
      extra: JSON.stringify({ portrait_frame: url, albums: [url], local_user_ver: 4 }),
    });
    const blank = { portrait: '', avatarFrameUrl: '', albums: [''], canUsedDirectly: false };
    expect(compositeSenderFromRCSender(profile(url))).toMatchObject(blank);
    const own = { portrait: OWN, avatarFrameUrl: OWN, albums: [OWN], canUsedDirectly: true };
    expect(compositeSenderFromRCSender(profile(OWN))).toMatchObject(own);
  },
);

test('nobody can be told by an id that is none', () => {
  const ids = [undefined, '', '0', '-3', 'x', '1.5'];
  expect(ids.map((userId) => compositeSenderFromRCSender({ userId }))).toEqual(ids.map(() => undefined));
  expect([compositeRCSender(undefined), compositeRCSender(new UserInfo())]).toEqual([undefined, undefined]);
});
