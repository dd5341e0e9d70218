import { showBottomPop } from '#/components/dialog/bottom_pop';
import { Act } from '#/control/act';
import { type Page, PagedRows } from '#/control/paged_rows';
import { UserBlackListCacheManager } from '#/control/user/user_black_list_cache_manager';
import { UserCacheManager } from '#/control/user/user_cache_manager';
import { RoomHarassmentUserInfo } from '#/model/room_session';
import { imClient } from '#/platform/im/im_client';
import { readEach } from '#/utils/read_each';
import { showToastWidget } from '#/utils/toast/toast_util';

/** Where the next page begins: in the server's list, or in that of the message service, which follows it. */
type From = number | 'messages' | readonly string[];

const PAGE = 20;
const cache = UserBlackListCacheManager.instance;

/** The two lists as one, each person once. */
export class BlackList extends PagedRows<RoomHarassmentUserInfo, From> {
  /** The message service is asked at once. */
  protected override readonly fill = PAGE;
  /** The message service may still name them. */
  readonly #freed = new Set<number>();
  readonly freeing = this.own(new Act((user: RoomHarassmentUserInfo) => this.#free(user), { to: ({ id }) => id }));

  protected async load(from: From = 0) {
    if (from === 'messages') {
      const { code: errorCode, userIds } = await imClient.getBlackList();
      return errorCode ? { errorCode } : this.#fromMessages(userIds);
    }
    if (typeof from !== 'number') return this.#fromMessages(from);
    const answer = await cache.loadPage(from);
    const page = answer.read(
      ({ list, last_id, has_more }): Page<RoomHarassmentUserInfo, From> => ({
        items: readEach(list, RoomHarassmentUserInfo),
        next: has_more === 1 ? Number(last_id) : 'messages',
      }),
    );
    return page ?? answer;
  }

  async #fromMessages(ids: readonly string[]): Promise<Page<RoomHarassmentUserInfo, From>> {
    const isNew = (id: number) => !cache.checkUserHasBeenBlackInCache(id) && !this.#freed.has(id);
    const others = ids.slice(0, PAGE).map(Number).filter(isNew);
    const users = await Promise.all(others.map((id) => UserCacheManager.instance.loadUserInfo(id)));
    const items = users.flatMap((user) => {
      if (!user) return [];
      const { id, nick, portrait } = user;
      return new RoomHarassmentUserInfo({ id, nick, portrait });
    });
    return { items, next: ids.length > PAGE ? ids.slice(PAGE) : undefined };
  }

  async offerToFree(user: RoomHarassmentUserInfo) {
    const tips = '将该用户移出黑名单，你将正常接收对方消息';
    if ((await showBottomPop({ tips, items: [{ title: '确认' }] })) === '确认' && user.id) await this.freeing.run(user);
  }

  async #free({ id, nick }: RoomHarassmentUserInfo) {
    const isFree = await cache.removeUserFromBlackList(id);
    if (isFree) {
      this.#freed.add(id);
      this.drop(id);
    }
    showToastWidget(isFree ? `已将${nick}移出黑名单` : '移出黑名单失败');
  }
}
