import { friendAction } from '#/api/friend_action';
import { toastFailure } from '#/api/request';
import { Controller } from '#/base/controller';
import { Act } from '#/control/act';
import {
  trackFillInfoLoginLikeHelloHeadUpdateCancel,
  trackFillInfoLoginLikeHelloHeadUpdateSuccess,
} from '#/control/track/track_avatar';
import {
  traceLoginIntroduceFollowPopShow,
  traceLoginIntroduceFollowSayHi,
  traceLoginIntroduceFollowState,
} from '#/control/track/track_new_users';
import { showQuickUploadAvatar } from '#/features/avatar/quick_upload_avatar';
import { greetRecommended } from '#/features/greetings/greet_recommended';
import { Dadavav } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import { showToastWidget } from '#/utils/toast/toast_util';

/** Following needs a portrait. */
const hasPortrait = () => !!Dadavav.instance.currentLogonUser?.hasOwnPortrait;

/** People who are recommended to a new user, who greets the selected ones and can follow them all. */
export class LoginIntroduceFollow extends Controller {
  isAllFollow = hasPortrait();
  readonly #selected: Set<number>;
  /** Greeted or followed since the dialog opened, here or on another page. */
  readonly #greeted = new Set<number>();
  readonly #followed = new Set<number>();

  constructor(
    readonly introduceList: readonly UserInfo[],
    readonly close: () => void,
  ) {
    super();
    this.#selected = new Set(this.#uids);
  }

  override onInit() {
    traceLoginIntroduceFollowPopShow(this.#uids);
    this.listen('user.liked', (uid) => this.#greeted.add(uid));
    this.listen('user.followed', (uid) => this.#followed.add(uid));
    this.listen('user.unfollowed', (uid) => this.#followed.delete(uid));
    let hadPortrait = hasPortrait();
    this.listen('current_user_info.update', () => {
      if (!hadPortrait && hasPortrait()) this.isAllFollow = true;
      hadPortrait = hasPortrait();
      this.update();
    });
  }

  get #uids() {
    return this.introduceList.map(({ id }) => id);
  }

  isSelected({ id }: UserInfo) {
    return this.#selected.has(id);
  }

  clickChooseIntroduceCard({ id }: UserInfo) {
    if (!this.#selected.delete(id)) this.#selected.add(id);
    this.update();
  }

  clickAllFollow() {
    this.isAllFollow = !this.isAllFollow;
    this.update();
  }

  /** Users without a portrait upload one first. */
  readonly sayHi = this.own(
    new Act(async () => {
      const me = Dadavav.instance.currentLogonUser;
      if (me?.defaultPortrait !== 1 || me.isAvatarInReview) return this.#sayHiAndFollow();
      const isDone = await showQuickUploadAvatar({
        title: '上传头像',
        subtitle: '一个好形象能够给她留下更好的印象',
        fromPage: 'register',
        onCancel: trackFillInfoLoginLikeHelloHeadUpdateCancel,
      });
      if (!isDone) return;
      await this.#sayHiAndFollow();
      trackFillInfoLoginLikeHelloHeadUpdateSuccess();
    }),
  );

  async #sayHiAndFollow() {
    if (!this.#selected.size) return showToastWidget('请至少选择一个再打招呼哦');
    const strangers = this.#uids.filter((uid) => this.#selected.has(uid) && !this.#greeted.has(uid));
    if (strangers.length) {
      const answer = await greetRecommended(strangers);
      if (!answer) return;
      if (answer.errorCode !== 0) toastFailure({ errorMsg: answer.errorMsg || '打招呼失败' });
      else {
        showToastWidget('打招呼成功，快去回复新消息吧');
        traceLoginIntroduceFollowSayHi(strangers);
      }
    }
    this.#follow();
    traceLoginIntroduceFollowState(this.isAllFollow);
    this.close();
  }

  /** Follows all of them, selected or not. */
  #follow() {
    if (!this.isAllFollow) return;
    if (!hasPortrait()) return showToastWidget('头像上传成功后才可以成功关注哦');
    for (const uid of this.#uids) if (!this.#followed.has(uid)) void friendAction.doPostFollowWithUserId(uid);
  }
}
