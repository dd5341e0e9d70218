import { expect, test, vi } from 'vitest';
import { dynamicAction } from '#/api/dynamic_action';
import { friendAction } from '#/api/friend_action';
import { emiter } from '#/base/events';
import { commentRemovals } from '#/features/moments/comment_acts';
import { momentLikes } from '#/features/moments/likes';
import { CommentInfo } from '#/model/comment';
import { DynamicInfo } from '#/model/moment';
import { relationOf } from '#/model/relation';
import { as, world } from '../../../sandbox/test_services';
import { MomentPageState } from './moment_page_state';

test('what the user does while the page loads stays, and is counted once', async () => {
  const me = as({ id: 100021 });
  const writer = world.people.get(100023);
  const posted = writer && world.moments.publish(writer, { text: '今天的云' });
  if (!posted) throw new Error('nobody is there');
  const [commentId] = ['好看', '在哪里'].map((text) => world.moments.comment(posted, me.id, text).id);
  const detail = () => dynamicAction.doGetDynamicDetail(String(posted.id)) as Promise<DynamicInfo>;
  const [moment, older] = [await detail(), await detail()];
  let answer = (_: DynamicInfo) => {};
  vi.spyOn(dynamicAction, 'doGetDynamicDetail').mockReturnValue(
    new Promise((resolve) => {
      answer = resolve;
    }),
  );
  const page = new MomentPageState(moment, '').begin();
  await momentLikes.run(moment);
  await commentRemovals.run(moment, new CommentInfo({ commentId }));
  const now = { isLike: 1, likeNum: 1, commentNum: 1 };
  expect(moment).toMatchObject(now);
  answer(Object.assign(older, { viewNum: 99 }));
  await vi.waitFor(() => expect(moment.viewNum).toBe(99));
  expect(moment).toMatchObject(now);
  page.end();
});

test('an author whom the user has unfollowed from here can be followed again', async () => {
  as({ id: 100021 });
  const relation = vi.spyOn(friendAction, 'doGetRelationLevel').mockResolvedValue(relationOf(32));
  const moment = DynamicInfo.fromJson({ feed_id: 1, user: { id: 100023 } });
  const page = new MomentPageState(moment, '').begin();
  await vi.waitFor(() => expect(relation).toHaveResolved());
  expect(page.showsFollow).toBe(false);
  emiter.emit('user.unfollowed', 100023);
  expect(page.showsFollow && !moment.followedUser).toBe(true);
  page.end();
});

test('an author learns who looks at his moment', async () => {
  const [me, author] = [as({ id: 100021 }), 100035];
  const show = vi.spyOn(dynamicAction, 'doGetDynamicDetail').mockResolvedValue(undefined);
  const before = world.visits.times(me.id, author);
  const page = new MomentPageState(DynamicInfo.fromJson({ feed_id: 1, user: { id: author } }), '').begin();
  await vi.waitFor(() => expect(show).toHaveResolved());
  await new Promise((done) => setTimeout(done, 100));
  expect(world.visits.times(me.id, author) > before).toBe(true);
  page.end();
});
