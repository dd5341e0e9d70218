import type { ReactElement, ReactNode } from 'react';
import { maidianApi } from '#/api/maidian';
import { toastNoAnswer } from '#/api/request';
import { Logger } from '#/base/logger';
import { here, nav, type PageArgs, whileHere } from '#/base/navigation';
import { type PhotoViewProps, showPhotoView } from '#/components/photo_view/extend_photo_view';
import { UserCacheManager } from '#/control/user/user_cache_manager';
import { isMe } from '#/model/dadavav';
import type { Group } from '#/model/group';
import type { DynamicInfo } from '#/model/moment';
import type { UserInfo } from '#/model/user';
import { UserFlag } from '#/model/user_flag';
import { showSheetOverPage } from '#/utils/dialog_util';
import { ShowProgressHud } from '#/utils/show_progress_hud';
import { showToastWidget } from '#/utils/toast/toast_util';

interface UserPageOptions {
  /** The way that led to the page, for the server's statistics. */
  enter?: string;
  fromPage?: string;
  needBack?: boolean;
  /** In the place of the page on top. */
  shouldPop?: boolean;
  token?: string;
}

interface ChatOptions {
  fromPage?: string;
  /** The other is an anonymous match; `questionId` is that of the match's icebreaker question. */
  isMatch?: boolean;
  questionId?: number;
  token?: string;
}

interface HalfChatOptions {
  /** The button that leads here. */
  text?: string;
  /** Sends the first words in a way of its own. */
  function?: (words: string) => unknown;
  showVideoIcon?: boolean;
}

interface ChatViews {
  /** A whole chat, over a live room as `isFullPage`, else in a half-height sheet. */
  ImScreen(props: { user: UserInfo; fromPage: string; isFullPage: boolean; hidesActivities?: boolean }): ReactElement;
  /** A first greeting. */
  HalfImScreen(
    props: { user: UserInfo; fromPage: string } & Pick<HalfChatOptions, 'function' | 'showVideoIcon'>,
  ): ReactElement;
  /**
   * The sheet around either, with or without the floating button of the activities. `suppressMessagePopTips`: it shows new
   * messages itself.
   */
  SocialOnLiveWrap(props: {
    children: ReactNode;
    hidesActivities: boolean;
    suppressMessagePopTips?: boolean;
  }): ReactElement;
}

/** Chats that lie over other pages, once they are loaded. `features/start/connections.ts` provides `load`. */
export const chatViews: Partial<ChatViews> & { load?: () => Promise<ChatViews> } = {};

const CHAT = '/im_screen';

/** The ways to the pages that many others open. */
export const jumpUtil = {
  /**
   * Opens a user's page, at once if the opener or the cache has the record; the server's newer one follows. Resolves with
   * the newest record when the page is closed, or with nothing if no page was opened.
   */
  async jumpToUserDataPage(who: number | UserInfo, options: UserPageOptions = {}): Promise<UserInfo | undefined> {
    const { enter = '', fromPage, needBack = false, shouldPop, token = '' } = options;
    const uid = typeof who === 'number' ? who : who.id;
    const shown = userOnPage();
    if (uid && shown?.id === uid) return shown; // this page is already open
    const isHere = here();
    const newer = latest(uid, 'jump_to_user_data');
    const known = typeof who === 'number' ? await UserCacheManager.instance.findUserInCache(uid) : who;
    const user = known?.id && known.nick ? known : await ShowProgressHud.during(newer);
    if (user?.nick) Logger.info(`jump to user data page, get target user: ${user.nick}`);
    if (!isHere()) return;
    if (!user?.id) return void showToastWidget('用户数据异常，无法查看其个人信息');
    const args = {
      target_userinfo: user,
      newer_userinfo: newer,
      ...(fromPage && { from_page: fromPage }),
      token,
      enter,
      need_back: needBack,
    };
    await (shouldPop ? nav.replace(nav.current, USER, args) : nav.push(USER, args));
    return (await newer) ?? user;
  },

  /** Opens a chat, over a live room as a sheet. Gives the other user's record, which the chat itself brings up to date. */
  async jumpToImScreenPage(target: UserInfo, options: ChatOptions = {}): Promise<UserInfo | undefined> {
    const { fromPage = '', isMatch, questionId = 0, token = '' } = options;
    if (isMe(target.id)) return target; // links may lead to the user's own id
    if (target.userFlag & UserFlag.banned) {
      showToastWidget('该用户已封禁');
      return target;
    }
    const isHere = here();
    const user = target.nick && target.canUsedDirectly ? target : await ShowProgressHud.during(knownAs(target));
    if (!isHere()) return user;
    if (!user) return void toastNoAnswer();
    const about = { target_userinfo: user, from_page: fromPage, token };
    if (isMatch) openChat('/match_im_screen', { ...about, question_id: questionId });
    else if (fromPage === 'LiveRoom') await showChat(user, { fromPage, isFullPage: true });
    else openChat(CHAT, about);
    return user;
  },

  /** Opens a chat in the lower half of the page: a complete one after a greeting, else a first greeting. */
  async jumpToHalfImScreenPage(target: UserInfo | undefined, fromPage: string, options: HalfChatOptions = {}) {
    const { text = '', showVideoIcon = false } = options;
    const uid = target?.id ?? 0;
    if (isMe(uid) || asked.has(uid)) return; // a second tap while the server is slow
    asked.add(uid);
    const isHere = here();
    const user = (await ShowProgressHud.during(latest(target?.id)).finally(() => asked.delete(uid))) ?? target;
    if (!isHere()) return;
    if (!user?.nick) return toastNoAnswer();
    user.isLike = target?.isLike ?? 0;
    const isGreeting = text === '喜欢' || text === '打招呼';
    const wantsToWrite = text === '发消息';
    if (!isGreeting && (wantsToWrite || user.isLike !== 0))
      return showChat(user, { fromPage, isFullPage: false, hidesActivities: !wantsToWrite });
    const chat = { user, fromPage, showVideoIcon, function: options.function };
    await showOverPage(({ HalfImScreen: Half }) => Half && <Half {...chat} />);
  },

  jumpToGroupDetailPage(group: Group) {
    if (group.gid && group.gid > 0) void nav.push('/group_detail_page', { target_group: group });
  },

  jumpToDynamicDetailPage(moment: DynamicInfo, { fromPage = '' } = {}) {
    void nav.push('/new_dynamics/detail', { dynamic_info: moment, from_page: fromPage });
  },

  /** Certification of the real name. Resolves when the page is closed. */
  jumpToCertifyPage: () => nav.push('/personal/authentication'),
  jumpToAttestPage(...[args = { defalut_page: 0 }]: PageArgs<'/attest'>) {
    void nav.push('/attest', args);
  },

  /** Opens photos over the page; `feedId` names the moment that they belong to. */
  jumpToExtendedPhotoView({ feedId = 0, ...photos }: PhotoViewProps & { feedId?: number | string }) {
    maidianApi.upload('feed_detail_picture', 'visit', { feed_id: String(feedId) });
    void showPhotoView(photos);
  },
};

const USER = '/user_data_page';

/** Whose page is on top. */
const userOnPage = () =>
  nav.current.name === USER ? (nav.current.args as { target_userinfo?: UserInfo }).target_userinfo : undefined;

/** The server's record of a user. */
const latest = (uid: number | undefined, source?: string) =>
  UserCacheManager.instance.loadUserInfo(uid, { forceUpdate: true, source });

/** The cached record or the server's; if there is neither, the given one. */
const knownAs = async (user: UserInfo) =>
  (await UserCacheManager.instance.loadUserInfo(user.id)) ?? (user.nick ? user : undefined);

/** Users whose half-page chat is being opened. */
const asked = new Set<number>();

/** A chat replaces the one that is on top. */
function openChat<N extends typeof CHAT | '/match_im_screen'>(name: N, ...args: PageArgs<N>) {
  const { current } = nav;
  void (current.name === CHAT ? nav.replace(current, name, ...args) : nav.push(name, ...args));
}

const loadedViews = async () => Object.assign(chatViews, await chatViews.load?.());

const showChat = (user: UserInfo, look: Omit<Parameters<ChatViews['ImScreen']>[0], 'user'>) =>
  showOverPage(({ ImScreen: Chat }) => Chat && <Chat user={user} {...look} />);

/** The pendants that hang over other sheets have a place in the chat's head. */
async function showOverPage(draw: (views: Partial<ChatViews>) => ReactElement | undefined) {
  const views = await whileHere(loadedViews());
  const chat = views && draw(views);
  const Sheet = views?.SocialOnLiveWrap;
  if (chat && Sheet) void showSheetOverPage(<Sheet hidesActivities>{chat}</Sheet>, { draggable: false });
}
