import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { beforeNextFrame } from '#/base/frame';
import { sheet, w } from '#/base/screen';
import { Shown } from '#/base/shown';
import { Carousel } from '#/base/views/carousel';
import type { GiftModel } from '#/model/gift';
import { RoomGiftWallGiftType as Tab } from '#/model/gift_wall';
import { GiftCell } from './gift_cell';
import type { GiftWrapState } from './gift_wrap_state';

/** The gifts of a tab, page by page. Only those near the page in sight are there, however many there are. */
export function GiftGrid({ panel }: { panel: GiftWrapState }) {
  const { gifts, tab, page, pageCount, pageSize } = panel;
  const isSettled = useNextFrame();
  const loops = pageCount > 1 && (tab === Tab.normal || tab === Tab.vip);
  const isNear = (other: number) => {
    const distance = Math.abs(other - page);
    return distance === 0 || (isSettled && (distance === 1 || (loops && distance === pageCount - 1)));
  };
  return (
    <Carousel
      key={`${tab} ${panel.jumps} ${pageCount}`}
      loop={loops}
      start={page}
      onPage={(to) => panel.turnTo(to)}
      style={{ height: w(tab === Tab.scrawl ? ROW : 2 * ROW) }}
    >
      {Array.from({ length: pageCount }, (_, at) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a page is its place
        <Shown key={at} when={at === page}>
          <View style={s.page}>
            {isNear(at) &&
              gifts
                .slice(at * pageSize, (at + 1) * pageSize)
                .map((gift) => <GiftCell key={keyOf(gift)} gift={gift} panel={panel} />)}
          </View>
        </Shown>
      ))}
    </Carousel>
  );
}

const ROW = 120;
const keyOf = ({ id, giftExpire }: GiftModel) => `${id} ${giftExpire}`;

/** False in the first frame, which has enough to draw. */
function useNextFrame() {
  const [isNext, setNext] = useState(false);
  useEffect(() => beforeNextFrame(() => setNext(true)), []);
  return isNext;
}

const s = sheet({ page: { flexDirection: 'row', flexWrap: 'wrap', alignContent: 'flex-start' } });
