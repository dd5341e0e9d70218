import { beforeEach, expect, test } from 'vitest';
import { type Json, mapsIn } from '#/base/record';
import { momentsOf } from '#/model/moment';
import { ChatMakeRecommendInfo } from '#/model/paid_greeting';
import { as, world } from '../../sandbox/test_services';
import { chatMakeFriendsAction } from './chat_make_friends_action';
import { dynamicAction } from './dynamic_action';
import { post } from './request';

const [ME, STRANGER] = [100021, 100023];

interface Entry {
  feed_info: { feed_id: number; user: { id: number } };
}
const publish = (content: Json) => post('/api/user/feed/publish', { content: { text: '好', ...content }, type: 3 });
const picture = (url: unknown) => ({ type: 1, data: { url } });

beforeEach(() => void as({ id: STRANGER }));

test.each<[deed: string, () => Promise<unknown>]>([
  ['posts a picture that is none', () => publish({ attachments: [picture({ a: 1 })] })],
  [
    'likes all that others post, with a profile that nobody can read',
    async () => {
      await post('/api/user/profile/info/set', { albums: [5] });
      for (const { id, uid } of world.moments.list())
        await post('/api/user/feed/like', { type: 1, status: 1, id, owner_uid: uid, associate_id: id });
    },
  ],
])('whoever %s takes nothing away from the others', async (_, deed) => {
  await deed();
  as({ id: ME });
  const answer = await dynamicAction.doGetIndexTimeline(0, '', 0, 0, 0, 0);
  const ofOthers = (answer.data as Entry[]).filter(({ feed_info }) => feed_info.user.id !== STRANGER);
  const feed = answer.read(momentsOf) ?? [];
  const shown = feed.map(({ feedId }) => feedId);
  expect(shown).toEqual(expect.arrayContaining(ofOthers.map(({ feed_info }) => feed_info.feed_id)));
});

test('a profile that nobody can read keeps no matchmaker from the others whom she is paid to greet', async () => {
  await post('/api/user/profile/info/set', { albums: [5] });
  as({ id: 100001, gender: 1 });
  const answer = await chatMakeFriendsAction.getRecommendInfo();
  const told = mapsIn(answer.data?.list).map(({ id }) => id);
  expect(told).toContain(STRANGER);
  const shown = answer.read((data) => ChatMakeRecommendInfo.fromJson(data).list.map(({ id }) => id));
  expect(shown).toEqual(told.filter((id) => id !== STRANGER));
});
