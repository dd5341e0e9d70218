import { View } from 'react-native';
import { blackAction } from '#/api/black_action';
import { useModel } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { ActWords } from '#/components/act_words';
import { CommonHeaderWidget } from '#/components/common_header';
import { showBottomPop } from '#/components/dialog/bottom_pop';
import { RowsView } from '#/components/rows_view';
import { Act } from '#/control/act';
import { type Page, PagedRows } from '#/control/paged_rows';
import { UserBlackListCacheManager } from '#/control/user/user_black_list_cache_manager';
import { UserCacheManager } from '#/control/user/user_cache_manager';
import { RoomHarassmentUserInfo } from '#/model/room_session';
import { imClient } from '#/platform/im/im_client';
import { readEach } from '#/utils/read_each';
import { showToastWidget } from '#/utils/toast/toast_util';

/** Whom the user doesn't want to hear from. */
export default function BlackListPage() {
  const list = useModel(() => new BlackList());
  return (
    <View style={s.page}>
      <CommonHeaderWidget title="黑名单" ground={colors.paper} />
      <RowsView list={list} nobody="尚未拉黑任何用户" row={(user) => <BlackUser user={user} list={list} />} />
    </View>
  );
}

function BlackUser({ user, list }: { user: RoomHarassmentUserInfo; list: BlackList }) {
  return (
    <View style={s.row}>
      <Img src={user.portrait} width={55} height={55} radius={27.5} placeholder="images/avatar_default.png" />
      <Txt size={16} color={colors.ink} lines={1} style={s.nick}>
        {user.nick}
      </Txt>
      <Tap
        sinks
        role="button"
        aria-label={`将${user.nick}移出黑名单`}
        hitSlop={8}
        onPress={() => void list.offerToFree(user)}
        style={s.button}
      >
        <ActWords act={list.freeing} to={user.id}>
          <Txt size={13} color={colors.soft}>
            移出
          </Txt>
        </ActWords>
      </Tap>
    </View>
  );
}

/** Where the next page begins: in the server's list, or in that of the message service, which follows it. */
type From = number | readonly string[];

const PAGE = 20;
const cache = UserBlackListCacheManager.instance;

class BlackList extends PagedRows<RoomHarassmentUserInfo, From> {
  readonly #onlyInMessages = new Set<number>();
  readonly freeing = this.own(new Act((user: RoomHarassmentUserInfo) => this.#free(user), { to: ({ id }) => id }));

  protected async load(from: From = 0) {
    if (typeof from !== 'number') return this.#fromMessages(from);
    const answer = await blackAction.doGetBlackList(from);
    const page = answer.read(({ list, last_id, has_more }) => ({
      items: readEach(list, RoomHarassmentUserInfo),
      next: has_more === 1 ? Number(last_id) : undefined,
    }));
    if (!page) return answer;
    for (const { id } of page.items) cache.putUserInBlackListCache(id);
    if (page.next !== undefined) return page;
    const { userIds } = await imClient.getBlackList();
    return page.items.length ? { ...page, next: userIds.length ? userIds : undefined } : this.#fromMessages(userIds);
  }

  async #fromMessages(ids: readonly string[]): Promise<Page<RoomHarassmentUserInfo, From>> {
    const others = ids.slice(0, PAGE).filter((id) => !cache.checkUserHasBeenBlackInCache(Number(id)));
    const users = await Promise.all(others.map((id) => UserCacheManager.instance.loadUserInfo(Number(id))));
    const items = users.flatMap((user) => {
      if (!user) return [];
      this.#onlyInMessages.add(user.id);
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
    const isFree = await cache.removeUserFromBlackList(id, { onlyBlackedInRC: this.#onlyInMessages.has(id) });
    if (isFree) this.drop(id);
    showToastWidget(isFree ? `已将${nick}移出黑名单` : '移出黑名单失败');
  }
}

const s = sheet({
  page: { flex: 1, backgroundColor: colors.paper },
  row: { height: 79, paddingHorizontal: 16, flexDirection: 'row', alignItems: 'center', gap: 12 },
  nick: { flex: 1 },
  button: {
    width: 60,
    height: 30,
    borderRadius: 15,
    borderWidth: 1,
    borderColor: '#ddd7e4',
    alignItems: 'center',
    justifyContent: 'center',
  },
});
