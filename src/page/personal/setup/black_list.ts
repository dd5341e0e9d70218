import { showBottomPop } from '#/components/dialog/bottom_pop';
import { Act } from '#/control/act';
import { type Page, PagedRows } from '#/control/paged_rows';
import { UserBlackListCacheManager } from '#/control/user/user_black_list_cache_manager';
import { UserCacheManager } from '#/control/user/user_cache_manager';
import { RoomHarassmentUserInfo } from '#/model/room_session';
import { imClient } from '#/platform/im/im_client';
import { readEach } from '#/utils/read_each';
import { showToastWidget } from '#/utils/toast/toast_util';

/** Where the next page begins: behind an id of the server's list, or with the list of the message service. */
type From = number | 'messages';

const PAGE = 20;
const cache = UserBlackListCacheManager.instance;

/** The server's black list, and after it those whom only the message service blocks. */
export class BlackList extends PagedRows<RoomHarassmentUserInfo, From> {
  /** After a page that isn't full, the next one follows at once: it may be the list of the message service. */
  protected override readonly enough = PAGE;
  readonly freeing = this.own(new Act((user: RoomHarassmentUserInfo) => this.#free(user), { to: ({ id }) => id }));

  protected async load(from: From = 0) {
    if (from === 'messages') return this.#loadFromMessages();
    const answer = await cache.loadPage(from);
    const page = answer.read(
      ({ list, last_id, has_more }): Page<RoomHarassmentUserInfo, From> => ({
        items: readEach(list, RoomHarassmentUserInfo),
        next: has_more === 1 ? Number(last_id) : 'messages',
      }),
    );
    return page ?? answer;
  }

  async #loadFromMessages() {
    const { code: errorCode, userIds } = await imClient.getBlackList();
    if (errorCode) return { errorCode };
    const others = userIds.map(Number).filter((id) => !cache.checkUserHasBeenBlackInCache(id));
    const users = await Promise.all(others.map((id) => UserCacheManager.instance.loadUserInfo(id)));
    const items = users.flatMap((user) => {
      if (!user) return [];
      const { id, nick, portrait } = user;
      return new RoomHarassmentUserInfo({ id, nick, portrait });
    });
    return { items };
  }

  async offerToFree(user: RoomHarassmentUserInfo) {
    const tips = '将该用户移出黑名单，你将正常接收对方消息';
    if ((await showBottomPop({ tips, items: [{ title: '确认' }] })) === '确认' && user.id) await this.freeing.run(user);
  }

  async #free({ id, nick }: RoomHarassmentUserInfo) {
    const isFree = await cache.removeUserFromBlackList(id);
    if (isFree) this.drop(id);
    showToastWidget(isFree ? `已将${nick}移出黑名单` : '移出黑名单失败');
  }
}
