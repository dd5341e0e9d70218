import { friendAction } from '#/api/friend_action';
import { maidianApi } from '#/api/maidian';
import { Controller } from '#/base/controller';
import { jumpUtil } from '#/components/open_person';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { RandomCustomMessage } from '#/control/message/custom_message';
import { announceGreeting, like } from '#/features/greetings/greet';
import { withPhone } from '#/features/login/not_bind_wechat_controller';
import type { DynamicInfo } from '#/model/moment';
import { relationOf } from '#/model/relation';
import type { UserInfo } from '#/model/user';
import { showToastWidget } from '#/utils/toast/toast_util';
import { greetings } from './greet';

export interface GreetAtOnceProps {
  moment: DynamicInfo;
  fromPage: string;
  /** The place of the button, for the statistics. */
  scene: 'moving' | 'moving_detail';
  track: (target: 'like' | 'news') => void;
}

/** A button that greets the author of a moment with one tap. After that, it opens the chat. */
export class GreetAtOnce extends Controller {
  /** The two are friends, or the user lacks the portrait that a greeting needs. */
  #leadsToChat = false;

  constructor(public props: GreetAtOnceProps) {
    super();
  }

  get isGreeted() {
    return relationOf(this.props.moment.relationLevel).isLiked || this.#leadsToChat;
  }

  override async onInit() {
    if (this.isGreeted) return;
    const relation = await this.whileOpen(friendAction.doGetRelationLevel(this.props.moment.user?.id));
    if (!relation) return;
    this.#leadsToChat ||= relation.isCloseFriend || relation.isMutualFriend;
    this.update();
  }

  readonly greet = () => {
    const { fromPage, moment } = this.props;
    const { user } = moment;
    if (!user) return;
    const send = (words: string) => greetings.run(user, () => this.#send(user, words));
    withPhone('feed', () => {
      if (DorvZTConfigManager.instance.sayHiABTest)
        void jumpUtil.jumpToHalfImScreenPage(user, fromPage, { function: send });
      else void send(RandomCustomMessage.randomMessageContent());
    });
  };

  readonly write = () => {
    const { user } = this.props.moment;
    if (!user) return;
    withPhone('feed', () => {
      if (DorvZTConfigManager.instance.sayHiABTest)
        void jumpUtil.jumpToHalfImScreenPage(user, 'dynamic', { text: '发消息' });
      else void jumpUtil.jumpToImScreenPage(user, { fromPage: 'dynamic' });
    });
    this.props.track('news');
  };

  async #send(user: UserInfo, words: string) {
    const liked = await like(user.id, words, { source: 'feed' });
    this.#leadsToChat = liked === 'noPortrait';
    if (liked !== 'now' && liked !== 'before') return;
    const { moment, scene, track } = this.props;
    moment.greeted();
    announceGreeting(user.id);
    const isSent = liked === 'now' && (await RandomCustomMessage.sendRandomMessage(user.id, words));
    if (isSent && DorvZTConfigManager.instance.isHomePageOptimizeRecommend) showToastWidget('打招呼成功');
    const told = { position: scene, to_uid: String(user.id), success: 1 };
    maidianApi.upload('like_callback_successful', 'visit', told);
    track('like');
  }
}
