import { toastFailure } from '#/api/request';
import { roomAction } from '#/api/room_action';
import { int, record, text } from '#/base/record';
import { Act } from '#/control/act';
import { PagedRows } from '#/control/paged_rows';
import type { RoomController } from '#/features/room/room_controller';
import { readEach } from '#/utils/read_each';
import { isToday } from '#/utils/time_util';
import { showToastWidget } from '#/utils/toast/toast_util';

const MINUTE = 60;

/** A card with which a host has a room recommended for a while. It is for one kind of room. Times are in seconds. */
export class HotPushCard extends record({
  id: int(0),
  roomType: text(''),
  roomTypeDesc: text(''),
  duration: int(0),
  receiveShowTime: int(0),
  expireShowTime: int(0),
  source: text(''),
}) {
  /** "30.0", "22.5". */
  get minutes(): string {
    const minutes = this.duration / MINUTE;
    return Number.isInteger(minutes) ? minutes.toFixed(1) : String(minutes);
  }
  get isLastDay(): boolean {
    return isToday(this.expireShowTime * 1000);
  }
}

/** The host's cards, including those for other kinds of rooms. */
export class HotPushCards extends PagedRows<HotPushCard> {
  constructor(readonly room: RoomController) {
    super();
  }

  async load() {
    const answer = await roomAction.getCardList(this.room.roomInfo.liveId ?? '');
    return answer.read(({ list }) => ({ items: readEach(list, HotPushCard) })) ?? answer;
  }

  readonly use = this.own(
    new Act(async ({ id }: HotPushCard) => {
      const { room } = this;
      const answer = await roomAction.useHotCard(room.roomInfo.liveId ?? '', id);
      if (answer.errorCode !== 0) return toastFailure(answer);
      void this.refresh();
      room.hostTasks.dismissHotCard(); // it tells how many cards there were
      showToastWidget('房间已成功推荐');
      const end = answer.read(({ end_time }) => Number(end_time));
      if (end) room.hotPush.handleHotPushStart(end);
      void room.tools.refreshRightTools();
    }),
  );
}
