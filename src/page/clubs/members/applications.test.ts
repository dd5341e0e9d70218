import { expect, onTestFinished, test, vi } from 'vitest';
import { Group } from '#/model/group';
import { UserBase } from '#/model/user_base';
import { as, world } from '../../../../sandbox/test_services';
import { Applications, Decision } from './applications';
import { lastSeenOf } from './last_seen';

const OWNER = 100001; // 红娘晓月
const club = new Group({ gid: 3001, owner: new UserBase({ uid: OWNER }) });
const until = (check: () => void) => vi.waitFor(check, { interval: 5 });

function asked(count: number) {
  const { applicants } = world.clubs.find(({ gid }) => gid === club.gid) ?? {};
  applicants?.clear();
  for (const { id } of [...world.people.values()].filter((person) => !person.role).slice(0, count))
    applicants?.set(id, Date.now());
  return applicants;
}

async function look() {
  const list = new Applications(club).begin();
  onTestFinished(() => list.end());
  await until(() => expect(list.isKnown).toBe(true));
  return list;
}

test('whoever has his answer takes nobody’s place on the next page', async () => {
  as({ id: OWNER, gender: 2 });
  const waiting = [...(asked(30)?.keys() ?? [])];
  const list = await look();
  expect(list.rows).toHaveLength(20);
  for (const applicant of list.rows.slice(0, 3)) list.decide(applicant, Decision.refuse);
  await until(() => expect(list.rows).toHaveLength(17));
  await list.more();
  expect(list.rows.map(({ uid }) => uid)).toEqual(waiting.slice(3));
});

const [MINUTE, HOUR] = [60_000, 3_600_000];
test.each([
  [0, 40 * HOUR, '在线'],
  [1, 0, '离线'],
  [1, 10_000, '1分钟前'],
  [1, 59 * MINUTE, '59分钟前'],
  [1, 61 * MINUTE, '1小时前'],
  [1, 47 * HOUR, '1天前'],
])('with status %s, somebody who was here %s ms ago is %s', (alinestatus, ago, words) => {
  const lastLoginTime = ago && Date.now() - ago;
  expect(lastSeenOf({ alinestatus, lastLoginTime })).toBe(words);
});
