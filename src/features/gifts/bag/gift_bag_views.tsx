/*
 * Puts the gift bag's button into the bottom bar of a room. The button follows the shared bag
 * manager and stays away until that holds a bag; a tap is tracked and then handed to
 * `room.giftBag`. Its icon alternates between a still picture and a short film.
 */
import { useEffect, useRef, useState } from 'react';
import { maidianApi } from '#/api/maidian';
import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { fetchImg, Img } from '#/base/views/img';
import { Svga } from '#/base/views/svga';
import { trackNewBagClick } from '#/control/track/track_personal';
import { BarButton } from '#/features/room/bar_button';
import type { FeatureViews, RoomViewProps } from '#/features/room/feature_views';
import { hostPlatform } from '#/platform/host';
import { giftBags } from './new_user_introduce_manager';

/** Opens the bag of gifts for new men. */
function NewFemaleIntroduceGift({ room }: RoomViewProps) {
  // The checks stand outside `GiftBagButton`, so its hooks, and the upload among them, don't run
  // for those who may not see the button.
  return room.kind.hasMatchmaker && !room.isOwner && hostPlatform() === 'android' ? (
    <GiftBagButton room={room} />
  ) : null;
}

function GiftBagButton({ room }: RoomViewProps) {
  const bags = giftBags();
  useRedraw(bags);
  useEffect(() => maidianApi.upload('newbag_button_show', 'visit'), []);
  const ground = bags.bag?.backgroundPicUrl;
  useEffect(() => {
    if (ground) void fetchImg(ground); // a tap shows it at once
  }, [ground]);
  // Must stay below the hooks: the bag can come or go between two redraws, and React needs the
  // same hooks each time.
  if (!bags.bag) return null;
  const open = () => {
    trackNewBagClick(room.roomInfo.roomType);
    void room.giftBag.open();
  };
  return (
    <BarButton guard="own" name="新人礼包" onPress={open}>
      <MovingBag />
    </BarButton>
  );
}

/** Milliseconds before the bag first opens, and between later times. */
const [FIRST, REST] = [3000, 6000];

/** Opens a little now and then. */
function MovingBag() {
  const [isPlaying, setPlaying] = useState(false);
  // A ref, because changing the pause needs no redraw. The still picture stays for 3 seconds after
  // mounting, and for 6 seconds after each film.
  const pause = useRef(FIRST);
  useEffect(() => {
    // No timer runs during the film. Its `onDone` sets `isPlaying` to false, which runs this
    // effect again and starts the next pause.
    if (isPlaying) return;
    const timer = setTimeout(() => setPlaying(true), pause.current);
    pause.current = REST;
    return () => clearTimeout(timer);
  }, [isPlaying]);
  if (isPlaying)
    return <Svga src="images/female_introduce_gift.svga" once onDone={() => setPlaying(false)} style={s.bag} />;
  return <Img src="images/live_room_gift_bag_icon.png" width={37.5} height={37.5} style={s.clear} />;
}

export const giftBagViews = { bottomBar: NewFemaleIntroduceGift, barOrder: -3 } satisfies FeatureViews;

const s = sheet({
  bag: { width: 37.5, height: 37.5, borderRadius: 18.75, overflow: 'hidden' },
  clear: { backgroundColor: 'transparent' },
});
