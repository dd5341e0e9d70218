import { View } from 'react-native';
import { giftAction } from '#/api/gift_action';
import { maidianApi } from '#/api/maidian';
import { toastFailure } from '#/api/request';
import { Controller, useModel } from '#/base/controller';
import { sheet } from '#/base/screen';
import { Carousel } from '#/base/views/carousel';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { WebPageDialog } from '#/components/web/web_page_dialog';
import type { RoomController } from '#/control/room/room_controller';
import { ConfigUrlTool } from '#/model/config_url_tool';
import { WishListModel } from '#/model/wish_list';
import { readEach } from '#/utils/read_each';
import { AFTER_PICTURES } from './charm_tags';

/** What a host wishes for, by gift, and how much of it has come. */
export class Wishes extends Controller {
  readonly all = new Map<number, WishListModel>();

  constructor(readonly host: number) {
    super();
  }

  override onInit() {
    this.listen('wish-list-status-changed', ({ changed_type, wish_list_model: wish }) => {
      if (changed_type === 1) this.all.delete(wish.giftId);
      else if (changed_type === 0 || changed_type === 2) this.all.set(wish.giftId, wish);
      this.update();
    });
    this.after(AFTER_PICTURES, () => void this.#load());
  }

  /** What has changed meanwhile is newer. */
  async #load() {
    const answer = await giftAction.doGetWistList(this.host);
    if (answer.errorCode > 0) return toastFailure(answer);
    const wishes = answer.read(({ wish_list }) => readEach(wish_list, WishListModel)) ?? [];
    for (const wish of wishes) if (!this.all.has(wish.giftId)) this.all.set(wish.giftId, wish);
    this.update();
  }
}

/** The page with all that a host wishes for. */
export const showWishes = (uid: number) =>
  void WebPageDialog.show(ConfigUrlTool.serviceUrl('/innerapp/wish-list/index.html#audience', { uid, is_new: 1 }));

/** The host's wishes, one at a time. A tap shows them all. */
export function WishListWidget({ room }: { room: RoomController }) {
  const { creatorId, roomType, liveId } = room.roomInfo;
  const { all } = useModel(() => new Wishes(creatorId));
  if (!all.size) return null;
  const open = () => {
    showWishes(creatorId);
    maidianApi.upload('wish_room_click', 'click', { room_type: String(roomType), live_id: String(liveId) });
  };
  return (
    <Tap sinks guard role="button" aria-label="心愿单" hitSlop={4} onPress={open} style={s.strip}>
      <View style={s.wishes}>
        <Carousel key={all.size} vertical loop everyMs={3000} style={s.wishes}>
          {[...all.values()].map((wish) => (
            <Wish key={wish.giftId} wish={wish} />
          ))}
        </Carousel>
      </View>
    </Tap>
  );
}

const Wish = ({ wish: { giftIcon, giftName, currentNum, expectNum } }: { wish: WishListModel }) => (
  <View style={s.wish}>
    <Img src={giftIcon} width={13} height={13} style={s.clear} />
    <Txt size={9} color="rgba(255, 255, 255, 0.9)" lines={1}>
      {giftName} {currentNum < expectNum ? `${currentNum}/${expectNum}` : '已完成'}
    </Txt>
  </View>
);

const s = sheet({
  strip: { height: 16, borderRadius: 8, overflow: 'hidden', backgroundColor: 'rgba(0, 0, 0, 0.3)' },
  /** A finger on it means the tap, or the room. */
  wishes: { width: 92, height: 16, pointerEvents: 'none' },
  wish: {
    height: 16,
    paddingHorizontal: 6,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 3,
  },
  clear: { backgroundColor: 'transparent' },
});
