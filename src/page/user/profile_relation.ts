import { chatMakeFriendsAction } from '#/api/chat_make_friends_action';
import { friendAction } from '#/api/friend_action';
import { maidianApi } from '#/api/maidian';
import { Controller } from '#/base/controller';
import { change, learn } from '#/base/learn';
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
import { ShowProgressHud } from '#/utils/show_progress_hud';
import { showToastWidget } from '#/utils/toast/toast_util';
import type { UserDataPageState } from './user_data_state';

/** Milliseconds after which the first button is shown without the server's answer. */
const PATIENCE = 1500;

/** What the user is to the one on the page, and what he can do about it. */
export class ProfileRelation extends Controller {
  isKnown = false;
  /** Nothing until the server tells. */
  isFollowed?: boolean;
  /** The user may write without greeting first. */
  isOpen = false;
  /** The server has proposed this person to the matchmaker, who hasn't greeted him yet. */
  isProposed = false;

  readonly follow = this.own(new Act(() => this.#follow()));
  readonly unfollow = this.own(new Act(() => this.#unfollow()));
  readonly greet = this.own(new Act((words: string) => this.#greet(words)));
  readonly greetForPay = this.own(new Act(() => this.#greetForPay()));

  constructor(
    readonly page: UserDataPageState,
    /** Back to the chat out of which the page was opened. */
    readonly leave: () => void,
  ) {
    super();
  }

  get #id() {
    return this.page.userInfo.id;
  }

  override onInit() {
    if (this.page.isSelf) return;
    void this.#judge();
    if (this.page.props.fromPage === 'chat_make_friends') void this.#askWhetherProposed();
    this.after(PATIENCE, () => this.#know());
    this.listen('user.followed', (uid) => uid === this.#id && this.#setFollowed(true));
    this.listen('user.unfollowed', (uid) => uid === this.#id && this.#setFollowed(false));
    this.listen('refresh_my_friends_list', (uid) => void (uid === this.#id && this.#judge()));
    this.listen('thumbsUpSuccess', ({ userId }) => userId === this.#id && this.#setLiked());
    this.listen('change-like-flag-status', (uid) => uid === this.#id && this.#setLiked());
  }

  /** The one button that stands there in any case. */
  readonly talk = () => {
    if (this.isProposed) return void this.greetForPay.run();
    if (this.page.props.fromPage === '/social_new_visitor')
      maidianApi.upload('send_news_visitor_page', 'click', { message_type: this.isOpen ? 2 : 1 });
    if (this.isOpen) this.#write();
    else withPhone('homepagelike', () => this.#sayHi());
  };

  async #judge() {
    const ask = () =>
      learn(this, friendAction.doGetRelationWithUser(this.#id), (level) => {
        if (level === undefined) return;
        const { isFollowing, isOpen } = relationOf(level);
        Object.assign(this, { isFollowed: isFollowing, isOpen });
      });
    if ((await untilTold(this, ask)) === undefined) return;
    if (!this.isFollowed) maidianApi.upload('follow_button_show', 'visit', { position: 'homepage' });
    this.#know();
  }

  async #askWhetherProposed() {
    this.isProposed = (await untilTold(this, () => chatMakeFriendsAction.isSayHiWithUid(this.#id))) === false;
    this.update();
  }

  async #greetForPay() {
    if (!(await greetForPay(this.page.userInfo))) return;
    this.isProposed = false;
    this.update();
    maidianApi.upload('paysayhi_userprofile_sayhi', 'click');
  }

  #know() {
    this.isKnown = true;
    this.update();
  }

  #setFollowed(isFollowed: boolean) {
    change(this, () => {
      this.isFollowed = isFollowed;
    });
    this.update();
  }

  #setLiked() {
    change(this, () => {
      this.isOpen = true;
    });
    change(this.page, () => {
      this.page.userInfo.isLike = 1;
    });
    this.update();
  }

  #write() {
    withPhone('', () => {
      this.#openChat();
      this.#trackButton('message');
    });
  }

  #openChat() {
    const { userInfo, props } = this.page;
    const { fromPage, token, needBack } = props;
    if (needBack) this.leave();
    else if (DorvZTConfigManager.instance.sayHiABTest)
      void jumpUtil.jumpToHalfImScreenPage(userInfo, fromPage, { text: '发消息' });
    else void jumpUtil.jumpToImScreenPage(userInfo, { fromPage, token });
  }

  #sayHi() {
    const { sayHiABTest, sayHiShowVideoIcon } = DorvZTConfigManager.instance;
    if (!sayHiABTest) return void this.greet.run('');
    void jumpUtil.jumpToHalfImScreenPage(this.page.userInfo, this.page.props.fromPage, {
      text: '打招呼',
      showVideoIcon: sayHiShowVideoIcon !== 0,
      function: (words) => this.greet.run(words),
    });
  }

  /** `words`: his own, typed in a sheet over the page. Without them the chat opens, to go on there. */
  async #greet(words: string) {
    if (needWashWhite()) return;
    const { userInfo, props } = this.page;
    if (userInfo.userFlag & UserFlag.banned) return showToastWidget('该用户已封禁');
    const greeting = { words, source: 'user_info_page', token: props.token };
    const isHere = here();
    const isGreeted =
      props.fromPage === 'blind_date_card'
        ? greetFromCard(userInfo.id, { ...greeting, onFirst: offerOwnMarriageCard })
        : greet(userInfo.id, greeting);
    if (!(await isGreeted)) return;
    const uid = String(userInfo.id);
    maidianApi.upload('like_callback_successful', 'visit', { position: 'homepage', to_uid: uid });
    this.#trackButton('like');
    if (DorvZTConfigManager.instance.isHomePageOptimizeRecommend) showToastWidget('打招呼成功');
    if (!words && isHere()) this.#openChat();
  }

  async #follow() {
    const isDone = await friendAction.doPostFollowWithUserId(this.#id);
    trackFollow('homepage', isDone, isDone ? { from: this.page.props.fromPage } : {});
    if (isDone) showToastWidget('关注成功');
  }

  async #unfollow() {
    maidianApi.upload('homepage_click_more_unfollow', 'visit');
    const isDone = await ShowProgressHud.during(friendAction.doPostCancleFollowWithUserId(this.#id));
    if (isDone) showToastWidget('取消关注成功');
  }

  #trackButton(button: 'like' | 'message') {
    const { enter, token } = this.page.props;
    const about = { enter, button, to_uid: String(this.#id), ...(token && { token }) };
    maidianApi.upload('homepage_click_button', 'click', about);
  }
}
