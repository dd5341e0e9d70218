import { beforeEach, expect, test, vi } from 'vitest';
import { dynamicAction } from '#/api/dynamic_action';
import { emiter } from '#/base/events';
import { publishMoment } from '#/features/moments/publish_moment';
import { NoticeMessageModel } from '#/model/moment_notice';
import { ShowProgressHud } from '#/utils/show_progress_hud';
import { as, world } from '../../../sandbox/test_services';
import { MomentNotices } from './notices';

const ME = 100021;
beforeEach(() => void as({ id: ME }));

const open = async () => {
  const notices = new MomentNotices();
  notices.begin();
  await vi.waitFor(() => expect(notices.isKnown).toBe(true));
  return notices;
};

test('what comes between two looks is there, as new, and so is what two people do in one second', async () => {
  const notices = await open();
  const before = notices.rows.length;
  const moment = world.moments.publish(world.people.get(ME) as never, { text: '起风了' });
  world.moments.like(moment, 100022);
  world.moments.like(moment, 100023);
  await notices.refresh();
  expect(notices.rows).toHaveLength(before + 2);
  expect(notices.lastNew?.id).toBe(notices.rows[1]?.id);

  await notices.refresh();
  expect(notices.rows).toHaveLength(before + 2);
  expect(notices.lastNew).toBeUndefined();
  notices.end();
});

test('a moment keeps the digits of its id, which has more than a number can hold', async () => {
  const id = '9007199254740993';
  const answer = (at: string, data: string) =>
    world.faults.order({ at, times: 1, body: `{"dm_error":0,"data":${data}}` });
  answer('/api/user/feed/publish', `{"feed_id":${id}}`);
  const posted = vi.fn();
  emiter.on('dynamic_publish_successful', posted);
  await publishMoment({ text: '起风了', photos: [], topics: [], location: '' }, () => false);
  emiter.off('dynamic_publish_successful', posted);
  expect(posted.mock.calls[0]?.[0].id).toBe(id);

  answer('/api/user/feed/get_notice_list', `[{"feed_id":${id},"create_at":1}]`);
  const notices = await open();
  const asked = vi.spyOn(dynamicAction, 'doGetDynamicDetail').mockResolvedValue(undefined);
  const notice = notices.rows.find(({ feedId }) => feedId === Number(id));
  await notices.opening.run(notice as NoticeMessageModel);
  expect(asked).toHaveBeenCalledExactlyOnceWith(id);
  notices.end();
});

test('whoever opens a moment from its notice sees that it is awaited', async () => {
  const answer = vi.spyOn(dynamicAction, 'doGetDynamicDetail').mockReturnValue(new Promise(() => {}));
  void new MomentNotices().opening.run(new NoticeMessageModel({ feedId: 5 }));
  await vi.waitFor(() => expect(answer).toHaveBeenCalled());
  expect(ShowProgressHud.isAwaited).toBe(true);
});
