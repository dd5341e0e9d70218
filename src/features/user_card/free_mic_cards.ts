import { toastFailure } from '#/api/request';
import { roomAction } from '#/api/room_action';
import { Controller } from '#/base/controller';
import { Act } from '#/control/act';
import { sendPrivateChatTextMessage } from '#/features/chat/send';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { showToastWidget } from '#/utils/toast/toast_util';
import type { UserCard } from './user_card';

/** A few times a day a matchmaker can give a man in the room a card for a free turn on the mic. */
export class FreeMicCards extends Controller {
  /** Cards that can still be given today. */
  grantNum = 0;
  /** 1: the shown user was given one today. */
  granted = 1;
  /** 1: the shown user has been on the mic before, and gets none. */
  linkStatus = 1;
  readonly grant = this.own(new Act(() => this.#sendLinkCard()));

  constructor(readonly card: UserCard) {
    super();
  }

  override async onInit() {
    if (!Dadavav.instance.currentLogonUser?.role) return;
    const left = await roomAction.doGetSendLinkCardNum();
    left.read(({ grant_num }) => (this.grantNum = Number(grant_num ?? 0)));
    const status = await roomAction.doGetUserLinkStatus(this.card.userInfo.id);
    status.read(({ granted, linked }) => {
      this.granted = Number(granted ?? 0);
      this.linkStatus = Number(linked ?? 0);
    });
    this.update();
  }

  get isOffered(): boolean {
    const { isOwn, roomInfo, seat, userInfo } = this.card;
    return (
      !isOwn &&
      this.grantNum !== 0 &&
      this.linkStatus !== 1 &&
      !seat &&
      userInfo.gender !== Gender.female &&
      !!roomInfo?.kind.hasMatchmaker
    );
  }

  async #sendLinkCard() {
    const { roomController, userInfo, route } = this.card;
    if (!roomController || this.granted === 1) return;
    const answer = await roomAction.doSendLinkCard(userInfo.id, roomController.roomInfo.liveId ?? '');
    if (answer.errorCode !== 0) return toastFailure(answer);
    const words = '我赠送了一张免费上麦卡，今日本房间有效，快来我直播间相亲吧。';
    void sendPrivateChatTextMessage(words, userInfo.id);
    this.grantNum--;
    const left =
      this.grantNum > 0 ? `今日还可以赠送${this.grantNum}次免费上麦卡` : '今日赠送免费上麦卡已达上限（3次/天）';
    showToastWidget(`赠送成功，${left}`);
    route.close();
  }
}
