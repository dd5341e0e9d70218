import { expect, test } from 'vitest';
import { Gender } from '#/model/gender';
import { UserInfo } from '#/model/user';
import { agesToBegin } from './ages';

test.each<[user: Partial<UserInfo>, ages: [number, number]]>([
  [{ age: 999 }, [26, 35]],
  [{ age: 20, gender: Gender.female }, [18, 27]],
  [{ age: 23, gender: Gender.male }, [18, 26]],
  [{ age: 50, gender: Gender.male }, [38, 48]],
  [{ age: 50, friendAges: '30-30周岁' }, [30, 30]],
  [{ age: 50, friendAges: '不限' }, [18, 46]],
  [{ age: 50, friendAges: '-30周岁' }, [18, 46]],
])('%o is asked for partners from %o on', (user, [min, max]) => {
  expect(agesToBegin(new UserInfo(user))).toEqual({ min, max });
});
