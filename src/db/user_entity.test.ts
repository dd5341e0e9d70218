import { expect, test } from 'vitest';
import { UserInfo } from '#/model/user';
import { MorvaDatabase } from './morva_database';
import { UserEntity } from './user_entity';

const frame = { type: 0, url: 'http://a/frame.png' };
const person = {
  id: 7,
  nick: '小雨',
  gender: 2,
  portrait: 'p',
  portrait_frame: 'own frame',
  albums: ['a', null],
  height: 170,
  friend_ages: '20-30周岁',
  level_info: { level: 3 },
  lover: { uid: 8, nick: '阿远', level: 2 },
  guard_who: { uid: 9 },
  current_weekly_gift_rank: { receive_rank: 1 },
  hide_info: { hide_rank: 1 },
  noble_info: { noble: 2 },
};

async function stored(user: UserInfo) {
  const { userDao, sql } = await MorvaDatabase.open(`user_${user.id}.db`);
  await userDao.insertUser(UserEntity.fromUserInfo(user, 1_700_000_000_000));
  const set = async (changes: string) => {
    await sql.execute(`UPDATE user SET ${changes}`);
    return userDao.findUserById(user.id);
  };
  return { row: (await sql.query('SELECT * FROM user'))[0], set };
}

test('a user comes back with what a row can hold', async () => {
  const user = UserInfo.fromJson({
    ...person,
    vip_info: { vip: { status: 1 } },
    activityResource: { scene: 'live', resource_set: { frame: [frame] } },
  });
  const { row, set } = await stored(user);
  expect(row).toMatchObject({
    ...{ name: '小雨', gender: 2, real_age: 999, albums: '["a",null]', entrance_style: '', face_info: '' },
    ...{ updateTimestamp: 1_700_000_000_000, avatarFrame: frame.url, local_user_ver: 10004 },
  });
  const back = (await set('weight = 60'))?.toUserInfo();
  const gone = { vip_info: null, activityResource: null };
  expect(back?.toJson()).toMatchObject({ ...person, ...gone, portrait_frame: frame.url, weight: 60, birth: '' });
  expect(back?.localUserVer).toBe(10004);
});

test.each([
  ["level_info = 'broken'", { levelInfo: undefined, lover: { nick: '阿远' } }],
  ["lover = '[]', albums = '[1]'", { lover: undefined, albums: [], levelInfo: { level: 3 } }],
  ['gender = 7, local_user_ver = 4', { gender: 0, localUserVer: 4 }],
  [
    'gender = NULL, local_user_ver = NULL, albums = NULL, name = NULL',
    { gender: 0, localUserVer: -1, albums: [], nick: '' },
  ],
])('a row with %s still gives the rest', async (changes, expected) => {
  const { set } = await stored(UserInfo.fromJson(person));
  expect((await set(changes))?.toUserInfo()).toMatchObject({ height: 170, ...expected });
});
