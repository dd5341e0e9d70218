import { type ComponentType, Fragment, useContext, useState } from 'react';
import { View } from 'react-native';
import { sheet, w } from '#/base/screen';
import { Shown } from '#/base/shown';
import { Carousel } from '#/base/views/carousel';
import { FirstTaps } from '#/base/views/first_taps';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import { useRest } from '#/base/views/use_rest';
import { NotLoaded } from '#/components/not_loaded';
import { PanelLook } from '#/components/panel_look';
import type { GiftModel } from '#/model/gift';
import { RoomGiftWallGiftType as Tab } from '#/model/gift_wall';
import type { GiftPanelState } from './gift_panel_state';

interface GiftGridProps<P> {
  panel: P;
  /** Draws a gift, as wide as a quarter of the screen. */
  Cell: ComponentType<{ gift: GiftModel; panel: P }>;
  /** Shown where the backpack is empty. */
  emptyBag: string;
}

/** The gifts of a tab, or why there are none. */
export function Gifts<P extends GiftPanelState>(props: GiftGridProps<P>) {
  const look = useContext(PanelLook);
  const { gifts, tab, wall } = props.panel;
  if (gifts.length) return <GiftGrid {...props} />;
  const phase = wall.phaseOf(tab);
  if (phase === 'failed')
    return <NotLoaded what="礼物" retry={() => wall.loadGiftListData()} color={look.soft} style={s.nothing} />;
  if (phase === 'loading') return <Waiting />;
  return (
    <View style={s.nothing}>
      {tab === Tab.bag && <Img src={props.emptyBag} width={120} height={120} style={s.clear} />}
      <Txt size={14} color={look.faint}>
        {tab === Tab.bag ? '空空如也' : '暂无礼物'}
      </Txt>
    </View>
  );
}

/** Only the page in sight and its neighbours are drawn. */
function GiftGrid<P extends GiftPanelState>({ panel, Cell }: GiftGridProps<P>) {
  const { gifts, tab, page, pageCount, pageSize } = panel;
  const isAtRest = useRest();
  const loops = pageCount > 1 && (tab === Tab.normal || tab === Tab.vip);
  const isNear = (other: number) => {
    const distance = Math.abs(other - page);
    return distance === 0 || (isAtRest && (distance === 1 || (loops && distance === pageCount - 1)));
  };
  return (
    <View key={`${tab} ${panel.jumps} ${pageCount}`}>
      <Carousel
        loop={loops}
        start={page}
        onPage={(to) => panel.turnTo(to)}
        style={{ height: w(tab === Tab.scrawl ? ROW : 2 * ROW) }}
      >
        {Array.from({ length: pageCount }, (_, at) =>
          isNear(at) ? (
            // biome-ignore lint/suspicious/noArrayIndexKey: a page is its place
            <Shown key={at} when={at === page}>
              <View style={s.page}>
                {gifts.slice(at * pageSize, (at + 1) * pageSize).map((gift) => (
                  <Cell key={keyOf(gift)} gift={gift} panel={panel} />
                ))}
              </View>
            </Shown>
          ) : (
            // biome-ignore lint/suspicious/noArrayIndexKey: a page is its place
            <Fragment key={at} />
          ),
        )}
      </Carousel>
      <NewGifts ids={gifts.map(keyOf).join()} />
    </View>
  );
}

/** When the list changes, another gift lies under the finger: for a moment it takes no taps, as each tap gives one. */
function NewGifts({ ids }: { ids: string }) {
  const [first] = useState(ids);
  return ids !== first && <FirstTaps key={ids} />;
}

const ROW = 120;
const keyOf = ({ id, giftExpire }: GiftModel) => `${id} ${giftExpire}`;

function Waiting() {
  const { tile } = useContext(PanelLook);
  return (
    <View aria-busy aria-label="加载中" style={s.waiting}>
      {Array.from({ length: 8 }, (_, i) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: all are the same
        <View key={i} style={s.cell}>
          <View style={[s.picture, { backgroundColor: tile }]} />
          <View style={[s.words, { backgroundColor: tile }]} />
        </View>
      ))}
    </View>
  );
}

const s = sheet({
  page: { flexDirection: 'row', flexWrap: 'wrap', alignContent: 'flex-start' },
  clear: { backgroundColor: 'transparent' },
  nothing: { height: 240, alignItems: 'center', justifyContent: 'center', gap: 12 },
  waiting: { height: 240, flexDirection: 'row', flexWrap: 'wrap' },
  cell: { width: 93.75, height: 120, alignItems: 'center' },
  picture: { marginTop: 10, width: 56, height: 56, borderRadius: 16 },
  words: { marginTop: 10, width: 44, height: 10, borderRadius: 5 },
});
