/*
 * Keeps track of how the user stands to the person on a profile and carries out the buttons that
 * depend on it. On another person's page `onInit` loads the relation and subscribes to events;
 * what they bring goes through `#set`, which changes the flags and calls `update`. `talk` picks a
 * paid greeting, the chat or a first greeting from those flags. A follow or an ordinary greeting
 * writes no flag itself: the events `user.followed`, `user.unfollowed` and `thumbsUpSuccess` do,
 * and so other open pages of the same person change too.
 */
import { chatMakeFriendsAction } from '#/api/chat_make_friends_action';
import { friendAction } from '#/api/friend_action';
import { maidianApi } from '#/api/maidian';
import { Controller } from '#/base/controller';
import { here } from '#/base/navigation';
import { jumpUtil } from '#/components/open_person';
import { Act } from '#/control/act';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { needWashWhite } from '#/control/risk_control_manager';
import { trackFollow } from '#/control/track/track_follow';
import { untilTold } from '#/control/until_told';
import { greet } from '#/features/greetings/greet';
import { greetFromCard } from '#/features/greetings/greet_from_card';
import { greetForPay } from '#/features/greetings/proposed_people';
import { withPhone } from '#/features/login/not_bind_wechat_controller';
import { offerOwnMarriageCard } from '#/features/marriage_cards/marriage_card';
import { relationOf } from '#/model/relation';
import { UserFlag } from '#/model/user_flag';
import { showToastWidget } from '#/utils/toast/toast_util';
import type { UserDataPageState } from './user_data_state';

/** Milliseconds after which the buttons are shown without the server's answer. */
const PATIENCE = 1500;

/** How the user and the person on the page are related, and what the buttons at the bottom of the page do. */
export class ProfileRelation extends Controller {
  /** The buttons can be shown: none of them changes a moment later. */
  isKnown = false;
  isFollowed = false;
  /** The user may write without greeting first. */
  mayWrite = false;
  /** The server offers this person for a paid greeting, which hasn't been sent yet. */
  isProposed = false;

  readonly follow = this.own(new Act(() => this.#follow()));
  readonly greet = this.own(new Act((words: string) => this.#greet(words)));
  readonly greetForPay = this.own(new Act(() => this.#greetForPay()));

  constructor(
    readonly page: UserDataPageState,
    /** Closes the page. */
    readonly leave: () => void,
  ) {
    super();
  }

  get #id() {
    return this.page.userInfo.id;
  }

  override onInit() {
    // On the user's own page nothing is loaded or listened to, and the flags stay false, `isKnown`
    // included.
    if (this.page.isSelf) return;
    void this.#loadRelation();
    if (this.page.props.fromPage === 'chat_make_friends') void this.#askWhetherProposed();
    // Sets `isKnown` alone, so it can't overwrite a relation that has arrived. An answer after
    // 2000 ms still fills in `isFollowed` and `mayWrite`, though the buttons are visible by then.
    this.after(PATIENCE, () => this.#set({ isKnown: true }));
    this.listen('user.followed', (uid) => uid === this.#id && this.#set({ isFollowed: true }));
    this.listen('user.unfollowed', (uid) => uid === this.#id && this.#set({ isFollowed: false }));
    // This event doesn't say how the relation changed, so the whole of it is loaded again.
    this.listen('refresh_my_friends_list', (uid) => void (uid === this.#id && this.#loadRelation()));
    this.listen('thumbsUpSuccess', ({ userId }) => userId === this.#id && this.#setLiked());
  }

  /** The main button: a paid greeting, a message or a first greeting. */
  readonly talk = () => {
    // Comes before `mayWrite`: while the paid greeting is on offer, the button sends that one even
    // if the user may write.
    if (this.isProposed) return void this.greetForPay.run();
    if (this.page.props.fromPage === '/social_new_visitor')
      maidianApi.upload('send_news_visitor_page', 'click', { message_type: this.mayWrite ? 2 : 1 });
    if (this.mayWrite) this.#write();
    else withPhone('homepagelike', () => this.#sayHi());
  };

  async #loadRelation() {
    const level = await untilTold(this, () => friendAction.doGetRelationWithUser(this.#id));
    // Without a level the flags keep their values. If that happens on the first load, the timer in
    // `onInit` sets `isKnown`.
    if (level === undefined) return;
    const { isFollowing: isFollowed, mayWrite } = relationOf(level);
    this.#set({ isKnown: true, isFollowed, mayWrite });
    // Runs after each load that finds no follow, so also after a reload by
    // `refresh_my_friends_list`.
    if (!isFollowed) maidianApi.upload('follow_button_show', 'visit', { position: 'homepage' });
  }

  async #askWhetherProposed() {
    const isGreeted = await untilTold(this, () => chatMakeFriendsAction.isSayHiWithUid(this.#id));
    // Compared with false on purpose: a missing answer is undefined and must not count as "not
    // greeted yet".
    this.#set({ isProposed: isGreeted === false });
  }

  async #greetForPay() {
    // The offer stays when the paid greeting didn't go through, so the button can be tapped again.
    if (!(await greetForPay(this.page.userInfo))) return;
    this.#set({ isProposed: false });
    maidianApi.upload('paysayhi_userprofile_sayhi', 'click');
  }

  #set(state: Partial<Pick<ProfileRelation, 'isKnown' | 'isFollowed' | 'mayWrite' | 'isProposed'>>) {
    // The fields change before `update`, so whoever is told reads the new values.
    Object.assign(this, state);
    this.update();
  }

  #setLiked() {
    // The like is noted on the page's user as well as in the flag, and the user may write without
    // another request.
    this.page.userInfo.isLike = 1;
    this.#set({ mayWrite: true });
  }

  #write() {
    // Both steps wait for `withPhone` to call back; until then no chat opens and no click is
    // recorded.
    withPhone('', () => {
      this.#openChat();
      this.#trackButton('message');
    });
  }

  #openChat() {
    const { userInfo, props } = this.page;
    const { fromPage, token, needBack } = props;
    // With `needBack` the page closes rather than opening a chat on top of itself.
    if (needBack) this.leave();
    else if (DorvZTConfigManager.instance.sayHiABTest)
      void jumpUtil.jumpToHalfImScreenPage(userInfo, fromPage, { text: '发消息' });
    else void jumpUtil.jumpToImScreenPage(userInfo, { fromPage, token });
  }

  #sayHi() {
    const { sayHiABTest, sayHiShowVideoIcon } = DorvZTConfigManager.instance;
    // Without the test group an empty greeting is run, for which `#greet` opens the chat
    // afterwards. In the group a sheet opens first and hands over what was typed, and `#greet`
    // then stays on the page.
    if (!sayHiABTest) return void this.greet.run('');
    void jumpUtil.jumpToHalfImScreenPage(this.page.userInfo, this.page.props.fromPage, {
      text: '打招呼',
      showVideoIcon: sayHiShowVideoIcon !== 0,
      function: (words) => this.greet.run(words),
    });
  }

  /** `words`: typed by the user in a sheet over the page. Without them a greeting is chosen, and then the chat opens. */
  async #greet(words: string) {
    if (needWashWhite()) return;
    const { userInfo, props } = this.page;
    // `userFlag` holds one bit for each property, so `&` picks out the one for a ban. The greeting
    // ends here, before any request.
    if (userInfo.userFlag & UserFlag.banned) return showToastWidget('该用户已封禁');
    const greeting = { words, source: 'user_info_page', token: props.token };
    // Taken before the wait, since the user may leave the page meanwhile. `isHere` is asked after
    // it, so that the chat doesn't open over some other page.
    const isHere = here();
    const isGreeted =
      props.fromPage === 'blind_date_card'
        ? greetFromCard(userInfo.id, { ...greeting, onFirst: offerOwnMarriageCard })
        : greet(userInfo.id, greeting);
    // A greeting that wasn't sent is neither recorded as a success nor followed by the chat.
    if (!(await isGreeted)) return;
    const uid = String(userInfo.id);
    maidianApi.upload('like_callback_successful', 'visit', { position: 'homepage', to_uid: uid });
    this.#trackButton('like');
    if (words) return;
    if (DorvZTConfigManager.instance.isHomePageOptimizeRecommend) showToastWidget('打招呼成功');
    if (isHere()) this.#openChat();
  }

  async #follow() {
    // Both outcomes are tracked, but `from` is passed along for a success only.
    const isDone = await friendAction.doPostFollowWithUserId(this.#id);
    trackFollow('homepage', isDone, isDone ? { from: this.page.props.fromPage } : {});
    if (isDone) showToastWidget('关注成功');
  }

  async unfollow() {
    maidianApi.upload('homepage_click_more_unfollow', 'visit');
    if (await friendAction.doPostCancleFollowWithUserId(this.#id)) showToastWidget('取消关注成功');
  }

  #trackButton(button: 'like' | 'message') {
    const { enter, token } = this.page.props;
    // A missing token adds no key at all, because spreading a falsy value adds nothing.
    const about = { enter, button, to_uid: String(this.#id), ...(token && { token }) };
    maidianApi.upload('homepage_click_button', 'click', about);
  }
}
