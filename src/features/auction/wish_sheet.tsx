import type { ReactNode } from 'react';
import { ActivityIndicator, View } from 'react-native';
import { useModel } from '#/base/controller';
import { nav, type Route, showSheet } from '#/base/navigation';
import { sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Panel } from '#/base/views/panel';
import { Strip } from '#/base/views/strip';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { JhButton } from '#/components/jh_button';
import { NotLoaded } from '#/components/not_loaded';
import { SheetHead } from '#/components/sheet_head';
import { Act } from '#/control/act';
import type { RoomController } from '#/features/room/room_controller';
import type { GiftModel } from '#/model/gift';
import { AuctionContentSetController, timeString } from './wish_setting';

/** Lets the auctioneer set a wish. Resolves when the sheet has closed. */
export const showWishSheet = (room: RoomController) =>
  showSheet((route) => <AuctionContentSetWidget room={room} route={route} />, { full: true, dim: 0.3 });

function AuctionContentSetWidget({ room, route }: { room: RoomController; route: Route }) {
  const wish = useModel(() => new AuctionContentSetController(room));
  const setting = useModel(
    () =>
      new Act(async () => {
        if (await wish.clickSureBtn()) nav.remove(route);
      }),
  );
  const { lots, times, gifts, phase } = wish;
  return (
    <Panel style={s.panel}>
      <SheetHead title="心愿内容" />
      {phase === 'loading' && <ActivityIndicator color={colors.accent} size={w(28)} style={s.rest} />}
      {phase === 'failed' && <NotLoaded what="心愿内容" retry={() => wish.loadPlayConfigData()} style={s.rest} />}
      {phase === 'loaded' && (
        <>
          <Row>
            {lots.map(({ lot, name }, i) => (
              <Chip key={lot} words={name} isChosen={i === wish.topIndex} onPress={() => void wish.clickTopItem(i)} />
            ))}
          </Row>
          <View style={s.choices}>
            <Label words="时间" />
            <Row>
              {times.map((time, i) => (
                <Chip
                  key={time}
                  words={timeString(time)}
                  isChosen={i === wish.centerIndex}
                  onPress={() => wish.clickCenterTimeItem(i)}
                />
              ))}
            </Row>
            <Label words="起拍礼物" />
            <Row>
              {gifts.map((gift, i) => (
                <GiftCard
                  key={gift.id}
                  gift={gift}
                  isChosen={i === wish.bottomIndex}
                  onPress={() => wish.clickBottomGiftItem(i)}
                />
              ))}
            </Row>
          </View>
          <JhButton
            text="确定"
            guard
            act={setting}
            onPressed={() => void setting.run()}
            width={260}
            style={s.confirm}
          />
        </>
      )}
    </Panel>
  );
}

const Label = ({ words }: { words: string }) => (
  <Txt size={16} weight={600} color={colors.ink} style={s.label}>
    {words}
  </Txt>
);

const Row = ({ children }: { children: ReactNode }) => (
  <Strip style={s.row} contentContainerStyle={s.items}>
    {children}
  </Strip>
);

interface ChoiceProps {
  isChosen: boolean;
  onPress: () => void;
}

const Chip = ({ words, isChosen, onPress }: ChoiceProps & { words: string }) => (
  <Tap sinks role="radio" aria-checked={isChosen} hitSlop={6} onPress={onPress} style={[s.chip, isChosen && s.chosen]}>
    <Txt size={14} weight={600} color={isChosen ? colors.accent : colors.muted}>
      {words}
    </Txt>
  </Tap>
);

const GiftCard = ({ gift, isChosen, onPress }: ChoiceProps & { gift: GiftModel }) => (
  <Tap sinks role="radio" aria-checked={isChosen} onPress={onPress} style={[s.gift, isChosen && s.chosenGift]}>
    <Img src={gift.icon} width={50} height={50} fit="contain" style={s.clear} />
    <Txt size={12} lines={1} color={colors.muted}>
      {gift.name}
    </Txt>
    <View style={s.price}>
      <Img src="images/diamond.png" width={12} height={12} style={s.clear} />
      <Txt size={12} weight={600} color={colors.bronze}>
        {gift.price}
      </Txt>
    </View>
  </Tap>
);

const s = sheet({
  panel: { minHeight: 430 },
  rest: { flex: 1 },
  choices: { marginBottom: 18 },
  label: { marginTop: 16, marginBottom: 10, marginHorizontal: 18 },
  row: { flexGrow: 0 },
  items: { paddingHorizontal: 18, gap: 10 },
  chip: {
    height: 32,
    paddingHorizontal: 16,
    borderRadius: 16,
    justifyContent: 'center',
    backgroundColor: colors.ground,
  },
  chosen: { backgroundColor: colors.blush },
  gift: {
    width: 83,
    height: 106,
    borderRadius: 16,
    borderWidth: 1.5,
    borderColor: colors.ground,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 3,
    backgroundColor: colors.ground,
  },
  chosenGift: { borderColor: colors.accent, backgroundColor: colors.card },
  price: { flexDirection: 'row', alignItems: 'center', gap: 3 },
  clear: { backgroundColor: 'transparent' },
  confirm: { marginTop: 'auto', marginBottom: 14, alignSelf: 'center' },
});
