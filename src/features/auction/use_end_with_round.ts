import { useEffect, useRef } from 'react';
import { useRedraw } from '#/base/controller';
import { nav, useRoute } from '#/base/navigation';
import type { RoomController } from '#/features/room/room_controller';

/** Closes a sheet with which the user bids once its wish is sold or taken back: the bid would pay for nothing. */
export function useEndWithRound({ auction }: RoomController) {
  const route = useRoute();
  useRedraw(auction?.infoController);
  const now = auction?.onOffer;
  const first = useRef(now);
  useEffect(() => {
    if (now !== first.current) nav.remove(route);
  }, [now, route]);
}
