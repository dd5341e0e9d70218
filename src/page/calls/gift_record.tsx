import { useEffect, useRef, useState } from 'react';
import { ScrollView, View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { useObs } from '#/base/observable';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Img } from '#/base/views/img';
import { Pages, type PagesHandle } from '#/base/views/pages';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { Backdrop } from '#/components/backdrop';
import {
  trackRoomGiftListClick,
  trackRoomReceiveGiftBoardShow,
  trackRoomReceiveGiftTabClick,
} from '#/control/track/track_calls';
import type { GiftRecordController } from '#/features/calls/room/gift_record_feature';
import type { RoomLayerProps } from '#/features/room/frame/layers';
import type { CompanyRoomGiftDataModel, CompanyRoomGiftRecordModel } from '#/model/call_room';

/** Just above the buttons, below the woman's face. */
const BOTTOM = screen.bottom + w(110);

/** The tab at the edge of the screen that opens the record. */
export function GiftRecordTab({ giftRecord }: { giftRecord: GiftRecordController }) {
  if (useObs(giftRecord.isShown)) return null;
  const open = () => {
    giftRecord.isShown.value = true;
    trackRoomGiftListClick();
  };
  return (
    <Tap role="button" aria-label="礼物列表" hitSlop={8} onPress={open} style={[s.opener, { bottom: BOTTOM }]}>
      <Icon name="gift-fill" size={14} color={colors.white} />
      <Txt size={12} weight={600} color={colors.white} style={s.upright}>
        {'礼\n物\n列\n表'}
      </Txt>
    </Tap>
  );
}

/** The gifts of this call. A tap beside them closes the list. */
export function GiftRecordLayer({ room: { giftRecord } }: RoomLayerProps) {
  return giftRecord && <OpenRecord giftRecord={giftRecord} />;
}

function OpenRecord({ giftRecord }: { giftRecord: GiftRecordController }) {
  if (!useObs(giftRecord.isShown)) return null;
  const close = () => {
    giftRecord.isShown.value = false;
  };
  return (
    <>
      <Backdrop name="收起礼物列表" onClose={close} />
      <View style={[s.place, { bottom: BOTTOM }]}>
        <OneLiveGiftRecordWidget giftRecord={giftRecord} onClose={close} />
      </View>
    </>
  );
}

const tabs = [
  { name: '收到礼物', sum: '本场收到:', nothing: '还没有收到礼物哦~' },
  { name: '送出礼物', sum: '本场送出:', nothing: '还没有送出礼物哦~' },
];

function OneLiveGiftRecordWidget({ giftRecord, onClose }: { giftRecord: GiftRecordController; onClose: () => void }) {
  useRedraw(giftRecord);
  const pages = useRef<PagesHandle>(null);
  const [chosen, setChosen] = useState(0);
  const records = [giftRecord.receivedRecord, giftRecord.sentRecord];
  useEffect(() => trackRoomReceiveGiftBoardShow(chosen), [chosen]);
  const choose = (tab: number) => {
    if (tab !== chosen) pages.current?.jumpTo(tab);
    trackRoomReceiveGiftTabClick(tab);
  };
  return (
    <View style={s.record}>
      <View>
        <View style={s.tabs}>
          {tabs.map(({ name }, tab) => (
            <Tap
              key={name}
              role="tab"
              aria-selected={tab === chosen}
              hitSlop={{ top: 10, bottom: 6 }}
              onPress={() => choose(tab)}
              style={s.tab}
            >
              <Txt size={12} weight={tab === chosen ? 600 : 500} color={tab === chosen ? colors.white : colors.pale}>
                {name}
              </Txt>
            </Tap>
          ))}
        </View>
        <View style={s.panel}>
          <Txt size={14} color={colors.white} style={s.sum}>
            {`${tabs[chosen]?.sum}${records[chosen]?.total ?? 0}钻`}
          </Txt>
          <Pages ref={pages} onPage={setChosen} style={s.pages}>
            {records.map((record, tab) => (
              <Gifts key={tabs[tab]?.name} record={record} nothing={tabs[tab]?.nothing} />
            ))}
          </Pages>
        </View>
      </View>
      <Tap role="button" aria-label="收起" hitSlop={10} onPress={onClose} style={s.closer}>
        <Icon name="caret-left-bold" size={12} color={colors.white} />
      </Tap>
    </View>
  );
}

function Gifts({ record, nothing }: { record: CompanyRoomGiftRecordModel; nothing?: string }) {
  if (!record.data.length)
    return (
      <View style={s.empty}>
        <Icon name="gift-fill" size={44} color={colors.dim} />
        <Txt size={12} color={colors.pale}>
          {nothing}
        </Txt>
      </View>
    );
  return (
    <ScrollView showsVerticalScrollIndicator={false}>
      {record.data.map((gift) => (
        <Row key={gift.id} gift={gift} />
      ))}
    </ScrollView>
  );
}

const Row = ({ gift: { giftName, icon, num, price } }: { gift: CompanyRoomGiftDataModel }) => (
  <View style={s.row}>
    <View style={s.gift}>
      <Img src={icon} width={22} height={22} fit="contain" style={s.clear} />
    </View>
    <Txt size={12} color={colors.pale} lines={1} style={s.name}>
      {giftName && `${giftName}x${num}`}
    </Txt>
    <Txt size={12} weight={600} color={colors.white}>
      {price}钻
    </Txt>
  </View>
);

const DARK = colors.dusk;
const s = sheet({
  opener: {
    position: 'absolute',
    left: 12,
    width: 28,
    paddingVertical: 9,
    borderRadius: 8,
    alignItems: 'center',
    gap: 5,
    backgroundColor: colors.shade,
  },
  upright: { textAlign: 'center' },
  place: { position: 'absolute', left: 12 },
  record: { flexDirection: 'row', alignItems: 'center' },
  tabs: {
    alignSelf: 'flex-start',
    flexDirection: 'row',
    gap: 12,
    borderTopLeftRadius: 12,
    borderTopRightRadius: 12,
    backgroundColor: DARK,
  },
  tab: { width: 72, height: 28, alignItems: 'center', justifyContent: 'center' },
  panel: {
    width: 223,
    height: 156,
    borderTopRightRadius: 12,
    borderBottomLeftRadius: 12,
    borderBottomRightRadius: 12,
    backgroundColor: DARK,
  },
  sum: { paddingHorizontal: 16, paddingTop: 12, paddingBottom: 10 },
  pages: { flex: 1 },
  closer: {
    width: 18,
    height: 60,
    borderTopRightRadius: 12,
    borderBottomRightRadius: 12,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: DARK,
  },
  empty: { flex: 1, paddingBottom: 20, alignItems: 'center', justifyContent: 'center', gap: 10 },
  row: { height: 32, marginBottom: 8, paddingHorizontal: 16, flexDirection: 'row', alignItems: 'center', gap: 8 },
  gift: {
    width: 32,
    height: 32,
    borderRadius: 16,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.glass,
  },
  name: { flex: 1 },
  clear: { backgroundColor: 'transparent' },
});
