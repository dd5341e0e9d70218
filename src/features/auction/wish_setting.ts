import type { ApiResponse } from '#/api/api_common';
import { auctionAction } from '#/api/auction_action';
import { Controller } from '#/base/controller';
import type { Json } from '#/base/record';
import { trackWishSet } from '#/control/track/track_auction';
import type { RoomController } from '#/features/room/room_controller';
import { AuctionSetInfoModel } from '#/model/auction';
import { showToastWidget } from '#/utils/toast/toast_util';

/** What the auctioneer can offer, for how long and for which gift, and what is chosen of it. */
export class AuctionContentSetController extends Controller {
  lots: AuctionSetInfoModel['lots'] = [];
  /** In seconds. */
  times: readonly number[] = [];
  gifts: AuctionSetInfoModel['gifts'] = [];
  /** The chosen lot, time and gift: the rows of the sheet from top to bottom. */
  topIndex = 0;
  centerIndex = 0;
  bottomIndex = 0;
  phase: 'loading' | 'loaded' | 'failed' = 'loading';

  constructor(readonly room: RoomController) {
    super();
  }

  override onInit() {
    void this.loadPlayConfigData();
  }

  async loadPlayConfigData() {
    this.phase = 'loading';
    this.update();
    const answer = await auctionAction.doPostPlayConfigSetInfo('auction', this.room.roomInfo.liveId);
    const told = readFilled(answer, (data) => AuctionSetInfoModel.fromJson(data));
    this.phase = told ? 'loaded' : 'failed';
    if (told) Object.assign(this, { lots: told.lots, times: told.timePoint, gifts: told.gifts });
    this.update();
  }

  /** Each offer has its own gifts and durations. */
  async clickTopItem(index: number) {
    const offer = this.lots[index];
    if (!offer || index === this.topIndex) return;
    if (!offer.lot) return showToastWidget('获取数据失败');
    const answer = await auctionAction.doPostPlayConfigSwitchGift(offer.lot);
    const told = readFilled(answer, (data) => AuctionSetInfoModel.fromJson(data));
    if (!told) return;
    if (!told.gifts.length) return showToastWidget('获取礼物数据为空');
    this.gifts = told.gifts;
    if (told.timePoint.length)
      Object.assign(this, { times: told.timePoint, topIndex: index, centerIndex: 0, bottomIndex: 0 });
    else showToastWidget('获取时间数据为空');
    this.update();
  }

  clickCenterTimeItem(index: number) {
    this.centerIndex = index;
    this.update();
  }

  clickBottomGiftItem(index: number) {
    this.bottomIndex = index;
    this.update();
  }

  /** Gives whether the wish is on offer. */
  async clickSureBtn(): Promise<boolean> {
    const { auction, roomInfo: room } = this.room;
    const goods = this.lots[this.topIndex]?.lot;
    const expire = this.times[this.centerIndex];
    const gift = this.gifts[this.bottomIndex];
    if (!goods) return refuse('标签信息为空');
    if (!expire) return refuse('时间信息为空');
    if (!gift) return refuse('礼物信息为空');
    const param = { room, goods, expire, gift, playRoomType: 'auction' } as const;
    const round = readFilled(await auctionAction.doPostPlayGameSetInfo(param), ({ record_id }) => ({ record_id }));
    if (!round) return false;
    if (!round.record_id) return refuse('获取竞拍id为空');
    const recordId = String(round.record_id);
    if (auction) auction.auctionModel.recordId = recordId;
    trackWishSet(room, recordId);
    showToastWidget('设置成功!');
    return true;
  }
}

/** "30分钟", "1小时", "3天", rounded down. */
export function timeString(seconds: number): string {
  const minutes = Math.floor(seconds / 60);
  if (minutes < 60) return `${minutes}分钟`;
  return minutes < 1440 ? `${Math.floor(minutes / 60)}小时` : `${Math.floor(minutes / 1440)}天`;
}

function refuse(why: string): false {
  showToastWidget(why);
  return false;
}

/** Reads the data of an answer, or tells the user why there is none. */
function readFilled<T>(answer: ApiResponse | null, make: (data: Json) => T): T | undefined {
  const isEmpty = answer?.errorCode === 0 && !Object.keys(answer.data ?? {}).length;
  const told = isEmpty ? undefined : answer?.read(make);
  if (!told) showToastWidget(isEmpty ? '获取数据为空' : answer?.errorMsg || '获取数据失败');
  return told;
}
