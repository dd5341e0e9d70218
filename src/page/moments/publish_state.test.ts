import { expect, test, vi } from 'vitest';
import { nav, openApp } from '#/base/navigation';
import { pushBare } from '#/base/test_pages';
import { getDraft } from '#/utils/prefs/chat';
import * as toasts from '#/utils/toast/toast_util';
import { as, world } from '../../../sandbox/test_services';
import { certify } from '../../../sandbox/world/person';
import { PublishState } from './publish_state';

test.each([true, false])(
  'a moment whose answer is lost is out once, and in no draft (posted before that: %s)',
  async (isDone) => {
    const page = { view: () => null };
    openApp({ '/index': page, '/publish': page }, '/index');
    const me = as(world.settle('写动态的人', 1));
    certify(me);
    const toast = vi.spyOn(toasts, 'showToastWidget').mockReturnValue();
    void pushBare('/publish');
    const writing = new PublishState({ topicName: '', topicCode: '', opener: '/dynamics/edit' }, nav.current).begin();
    writing.setText('起风了');
    world.faults.order({ at: '/api/user/feed/publish', code: -1, isDone });
    writing.publish();
    await vi.waitFor(() => expect(nav.current.name).toBe('/index'));
    writing.end();
    const posted = world.moments.list(({ uid }) => uid === me.id).length;
    expect([posted, getDraft('moment'), toast.mock.calls.flat()]).toEqual([1, '', ['提交成功']]);
  },
);
