import { ApiResponse } from '#/api/api_common';
import { toastFailure, toastNoAnswer } from '#/api/request';
import { roomAction } from '#/api/room_action';
import { Controller } from '#/base/controller';
import { Act } from '#/control/act';
import { untilAnswered, untilDone } from '#/control/until_told';
import { sendPrivateChatTextMessage } from '#/features/chat/send';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import { showToastWidget } from '#/utils/toast/toast_util';
import type { UserCard } from './user_card';

/** A few times a day a matchmaker can give a man a card that pays for the mic of her room. */
export class FreeMicCards extends Controller {
  /** So many are left today. */
  grantNum = 0;
  /** 1: he has got one already. */
  granted = 1;
  /** 1: he has been on the mic before, and gets none. */
  linkStatus = 1;
  /** He gets one a day: whoever has one after a lost answer has got it then. */
  readonly grant = this.own(
    new Act(() => this.#sendLinkCard(), {
      recheck: async () => {
        if (await this.#ask()) return this.granted === 1 ? this.#tell() : undefined;
        toastNoAnswer();
        return new ApiResponse(-1);
      },
    }),
  );

  constructor(readonly card: UserCard) {
    super();
  }

  override async onInit() {
    if (!Dadavav.instance.currentLogonUser?.role) return;
    const left = await untilAnswered(this, () => roomAction.doGetSendLinkCardNum());
    left?.read(({ grant_num }) => (this.grantNum = Number(grant_num ?? 0)));
    await untilDone(this, () => this.#ask());
    this.update();
  }

  /** What he has had already. False where the server doesn't tell. */
  async #ask(): Promise<boolean> {
    const answer = await roomAction.doGetUserLinkStatus(this.card.userInfo.id);
    answer.read(({ granted, linked }) => {
      this.granted = Number(granted ?? 0);
      this.linkStatus = Number(linked ?? 0);
    });
    return !answer.isUnknown;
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
    const { roomController, userInfo } = this.card;
    if (!roomController || this.granted === 1) return;
    const answer = await roomAction.doSendLinkCard(userInfo.id, roomController.roomInfo.liveId ?? '');
    if (answer?.errorCode === 0) return this.#tell();
    if (answer) toastFailure(answer);
    return answer;
  }

  #tell() {
    const { userInfo, route } = this.card;
    const words = '我赠送了一张免费上麦卡，今日本房间有效，快来我直播间相亲吧。';
    void sendPrivateChatTextMessage(words, userInfo.id, { insists: true });
    this.grantNum--;
    const left =
      this.grantNum > 0 ? `今日还可以赠送${this.grantNum}次免费上麦卡` : '今日赠送免费上麦卡已达上限（3次/天）';
    showToastWidget(`赠送成功，${left}`);
    route.close();
    return new ApiResponse(0);
  }
}
