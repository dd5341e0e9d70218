import { useEffect, useState } from 'react';
import { NewGiftStatusManager } from '#/api/new_gifts';
import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { useShown } from '#/base/shown';
import { fetchImg, Img } from '#/base/views/img';
import { Svga } from '#/base/views/svga';
import { MorvaDownloadManager } from '#/control/resources/morva_download_manager';
import { TrackChatRoom } from '#/control/track/track_karaoke';
import { trackRoomGift } from '#/control/track/track_room';
import { showBidSheet } from '#/features/auction/bid_sheet';
import { BarButton } from '#/features/room/bar_button';
import type { RoomViewProps } from '#/features/room/feature_views';
import type { GiftBubbleMsgModel } from '#/model/gift';
import { PICTURE } from './gift_parts';

const OWN = 'images/gift_box.svga';
/** The pictures of so many gifts are loaded before the panel opens. */
const FIRST_PAGE = 8;
/** In milliseconds: the rest before the first animation, the animation, and each later rest. */
const FIRST_REST = 5000;
const PLAY = 8000;
const REST = 10_000;

/** Opens the gift panel. Its animation plays now and then; during a discount it has another one. */
export function GiftBox({ room }: RoomViewProps) {
  const { wall } = room.gifts;
  useRedraw(wall);
  const offer = wall.bubbleMsg?.isShowGiftDiscount ? wall.bubbleMsg : undefined;
  const movie = useMovie(offer);
  const isMoving = useRhythm(movie);
  const { giftList } = wall;
  useEffect(() => {
    for (const { icon } of giftList.slice(0, FIRST_PAGE)) void fetchImg(icon, PICTURE, PICTURE);
  }, [giftList]);
  return (
    <BarButton
      name="礼物"
      hasNews={NewGiftStatusManager.bagHasNewGift || NewGiftStatusManager.hasNewGift(wall.giftWallType ?? 1)}
      onPress={() => {
        if (room.auction?.infoController.isOnOffer) void showBidSheet(room);
        else room.gifts.handleOpenGiftWallToSendGiftToUser();
        if (room.chatRoom) TrackChatRoom.trackChatRoomGiftBtnClick();
        else trackRoomGift(room.roomInfo);
      }}
    >
      {isMoving && movie ? (
        <Svga src={movie} style={s.box} />
      ) : (
        <Img src={offer?.icon || 'images/gift_box_first_frame.png'} width={37.5} height={37.5} style={s.clear} />
      )}
    </BarButton>
  );
}

/** The animation. The last one stays until a new one is loaded. */
function useMovie(offer: GiftBubbleMsgModel | undefined) {
  const [movie, setMovie] = useState<string | Uint8Array | undefined>(offer ? undefined : OWN);
  const { svga = '', svgaMd5 = '' } = offer ?? {};
  useEffect(() => {
    let isWanted = true;
    if (!svga) setMovie(OWN);
    else if (svgaMd5)
      void MorvaDownloadManager.getFileBufferData(svga, 'live_room_gift', svgaMd5).then((bytes) => {
        if (isWanted && bytes?.length) setMovie(bytes);
      });
    return () => {
      isWanted = false;
    };
  }, [svga, svgaMd5]);
  return movie;
}

/** Whether the animation plays now. */
function useRhythm(movie: unknown): boolean {
  const [isMoving, setMoving] = useState(false);
  const shown = useShown();
  useEffect(() => {
    if (!movie || !shown) return;
    const turn = (moves: boolean) => {
      setMoving(moves);
      timer = setTimeout(() => turn(!moves), moves ? PLAY : REST);
    };
    let timer = setTimeout(() => turn(true), FIRST_REST);
    return () => {
      clearTimeout(timer);
      setMoving(false);
    };
  }, [movie, shown]);
  return isMoving;
}

const s = sheet({ box: { width: 37.5, height: 37.5 }, clear: { backgroundColor: 'transparent' } });
