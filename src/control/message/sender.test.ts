import { expect, test } from 'vitest';
import { ActivityResource } from '#/model/activity_resource';
import { Gender } from '#/model/gender';
import { UserInfo } from '#/model/user';
import { Lover, UserBase } from '#/model/user_base';
import { HideInfo, VipInfoModel } from '#/model/user_details';
import { compositeRCSender, compositeSenderFromRCSender } from './sender';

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

test('nobody can be told by an id that is none', () => {
  const ids = [undefined, '', '0', '-3', 'x', '1.5'];
  expect(ids.map((userId) => compositeSenderFromRCSender({ userId }))).toEqual(ids.map(() => undefined));
  expect([compositeRCSender(undefined), compositeRCSender(new UserInfo())]).toEqual([undefined, undefined]);
});
