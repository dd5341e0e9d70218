import { auctionAction } from '#/api/auction_action';
import { toastFailure } from '#/api/request';
import { Controller } from '#/base/controller';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { Act } from '#/control/act';
import { Dadavav, isMe } from '#/model/dadavav';
import type { RoomInfo } from '#/model/room';
import { showToastWidget } from '#/utils/toast/toast_util';

/** Seconds between two calls. */
const INTERVAL = 3 * 60 * 60;
const CALLS_A_DAY = 6;

/** The owner of a wish auction's room calls its followers: each gets a system message. */
export class CallTogether extends Controller {
  /** Calls left today. */
  num = 0;
  /** The last call, in seconds of the server's clock; 0 if there was none. */
  lastTime = 0;
  readonly calling = this.own(new Act(() => this.#call()));

  constructor(
    readonly room: RoomInfo,
    readonly onDone: () => void,
  ) {
    super();
  }

  static isFor = ({ creator, roomType }: RoomInfo) => roomType === 'ROOMPLAY' && isMe(creator?.id);

  /** How much of the time between two calls has passed, 0 to 1. */
  get progress(): number {
    const passed = Dadavav.instance.getServerTimestampInSeconds() - this.lastTime;
    return this.lastTime ? Math.min(1, Math.max(0, passed / INTERVAL)) : 1;
  }

  override async onInit() {
    const answer = await this.whileOpen(auctionAction.doGetCallTogetherInfo(this.room.liveId ?? ''));
    answer?.read(({ last_time, num }) => {
      this.lastTime = Number(last_time ?? 0);
      this.num = Number(num ?? 0);
    });
    this.update();
  }

  readonly call = () => void (this.progress === 1 && this.calling.run());

  async #call() {
    const answer = await auctionAction.doCallTogether(this.room.liveId ?? '');
    if (answer.errorCode !== 0) return toastFailure(answer);
    showToastWidget('召集成功');
    this.onDone();
    if (this.num === CALLS_A_DAY)
      void showConfirmDialog({ title: '提示', content: RULES, singleButton: true, confirmText: '知道了' });
  }
}

const RULES = '召集粉丝每天最多使用6次，单次使用间隔需要3小时以上，召集粉丝触发后将给对应房间关注的用户发送系统消息。';
