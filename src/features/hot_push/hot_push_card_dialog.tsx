/*
 * Shows the host's cards in a sheet and lets those that fit the current room be used. The sheet
 * builds one HotPushCards model around the room, and the list and its rows share it. Pressing a
 * row's button asks for confirmation and then runs the model's `use` act, which sends the request,
 * reloads the list and starts the countdown in the room. The help button in the head opens a
 * separate dialog with fixed rules.
 */
import { useEffect, useState } from 'react';
import { Animated, View } from 'react-native';
import { useModel } from '#/base/controller';
import { glide } from '#/base/motion';
import { showSheet } from '#/base/navigation';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Img } from '#/base/views/img';
import { Panel } from '#/base/views/panel';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { showConfirmDialog } from '#/components/dialog/confirm_dialog';
import { JhButton } from '#/components/jh_button';
import { RowsView } from '#/components/rows_view';
import { SheetHead } from '#/components/sheet_head';
import type { RoomController } from '#/features/room/room_controller';
import { type HotPushCard, HotPushCards } from './hot_push_cards';

/** Lists the host's hot-push cards and uses them. */
export const showHotPushCards = (room: RoomController) =>
  showSheet(<HotPushCardDialog room={room} />, { full: true, dim: 0.3 });

function HotPushCardDialog({ room }: { room: RoomController }) {
  const cards = useModel(() => new HotPushCards(room));
  return (
    <Panel style={s.panel}>
      <SheetHead
        title="我的热推卡"
        action={
          <Tap role="button" onPress={explain} style={s.help}>
            <Icon name="question-fill" size={14} color={colors.muted} />
            <Txt size={12} color={colors.faint}>
              使用说明
            </Txt>
          </Tap>
        }
      />
      <RowsView
        list={cards}
        picture="images/hot_push_card_empty.png"
        nobody="暂无热推卡可用"
        top={40}
        row={(card) => <CardView key={card.id} card={card} cards={cards} />}
        footer={<View style={s.foot} />}
        style={s.list}
      />
    </Panel>
  );
}

/**
 * A card for another kind of room stays in the list, but names the rooms it works in where the
 * button would be. The hook `useGrowth` is called inside the style, so that element must be drawn
 * on every render and can't move into a condition.
 */
function CardView({ card, cards }: { card: HotPushCard; cards: HotPushCards }) {
  // `use` is a field that holds an Act built on an arrow function, so it can be taken off the
  // model without losing `this`.
  const { room, use } = cards;
  // The act sends whatever card it is given, so this comparison decides which cards can be used.
  const fits = room.roomInfo.roomType === card.roomType;
  return (
    <Animated.View style={[s.card, { transform: [{ scale: useGrowth(card.isLastDay) }] }]}>
      <Img src="images/hot_push_card_bg.png" fit="fill" style={s.ground} />
      <View style={s.line}>
        <Txt size={18} weight={700} color={colors.bronze} lines={1} style={s.name}>
          {card.roomTypeDesc}热推卡
        </Txt>
        <Txt size={18} weight={700} color={HOT}>
          {card.minutes}分钟
        </Txt>
      </View>
      <View style={s.line}>
        <Txt size={12} weight={card.isLastDay ? 700 : 400} color={card.isLastDay ? HOT : PALE}>
          {card.isLastDay ? '今日到期' : `${timeOf(card.receiveShowTime)} - ${timeOf(card.expireShowTime)}`}
        </Txt>
        <Txt size={12} color={PALE}>
          推荐时长
        </Txt>
      </View>
      <View style={s.divider} />
      <View style={[s.line, s.last]}>
        <Txt size={12} color={PALE} lines={1} style={s.name}>
          {card.source}
        </Txt>
        {fits ? (
          <JhButton
            guard
            text="去使用"
            kind="soft"
            size="small"
            width={76}
            act={use}
            onPressed={() => void confirm(card, cards)}
          />
        ) : (
          <Txt size={12} color={colors.muted}>
            仅在{card.roomTypeDesc}可用
          </Txt>
        )}
      </View>
    </Animated.View>
  );
}

/**
 * Any falsy answer of the dialog ends here without a request. The card is the one held by the
 * pressed row, so a list that reloads while the dialog is open doesn't change which id is sent.
 */
async function confirm(card: HotPushCard, { use }: HotPushCards) {
  if (await showConfirmDialog({ title: '确认使用该热推卡？', confirmText: '确认' })) await use.run(card);
}

/** The scale of a card: one that expires today grows to its full size once. */
function useGrowth(isDue: boolean) {
  // The initializer runs on the first render only, so later redraws keep the same animated value,
  // and a card that becomes due while it is shown doesn't shrink.
  const [scale] = useState(() => new Animated.Value(isDue ? 0.8 : 1));
  useEffect(() => {
    // A due card waits 300 ms and then grows from 0.8 to 1, reaching full size about 900 ms after
    // it appears. For the others this glides from 1 to 1, which changes nothing to the eye.
    const timer = setTimeout(() => glide(scale, { to: 1, ms: 600 }), 300);
    // A row that goes away within the 300 ms must not start its animation.
    return () => clearTimeout(timer);
  }, [scale]);
  return scale;
}

/** "2026.12.24 08:05". */
function timeOf(seconds: number): string {
  // Date counts in milliseconds and the cards in seconds. The parts below are read in the device's
  // time zone.
  const time = new Date(seconds * 1000);
  const two = (number: number) => String(number).padStart(2, '0');
  // Months count from 0, so December comes as 11 and is written as 12; a day of 5 becomes "05".
  const day = [time.getFullYear(), two(time.getMonth() + 1), two(time.getDate())].join('.');
  return `${day} ${two(time.getHours())}:${two(time.getMinutes())}`;
}

/**
 * The numbers in the dialog come from the position here, so the order is what the host reads. Each
 * text is also the key of its row and must be unique.
 */
const RULES = [
  '热推卡是一种推荐道具，使用后红娘的直播间会出现在匹配推荐位，就可以立即获得大量曝光，目前仅由官方统一发放给各位红娘',
  '热推卡会发放到红娘直播间的基础工具中，开播之后就可以在工具箱里查看并使用',
  '热推卡有有效期，请在到期之前使用',
  '热推卡分为相亲页、交友页和专属页三种，部分类型的直播间只能在对应的页面获得推荐，请留意卡片的说明',
  '推荐期间如果红娘主动结束直播，该热推卡即作废，推荐也会结束',
  '推荐只会触达红娘所在省份的用户',
];

const explain = () =>
  void showConfirmDialog({
    title: '使用说明',
    content: (
      <View style={s.rules}>
        {RULES.map((rule, i) => (
          <Txt key={rule} size={14} color={colors.faint} style={s.rule}>
            {i + 1}. {rule}
          </Txt>
        ))}
      </View>
    ),
    singleButton: true,
    confirmText: '我知道了',
  });

const HOT = colors.accent;
const PALE = colors.bronze;
/**
 * `panel` stays outside `sheet` because its height is already worked out: w(480), but at most 70%
 * of the screen, which is 420 on a screen 600 high. It is computed once, when the module loads.
 */
const s = {
  ...sheet({
    help: { height: 56, paddingHorizontal: 16, flexDirection: 'row', alignItems: 'center', gap: 3 },
    list: { flex: 1 },
    foot: { height: 24 },
    card: { height: 124, marginHorizontal: 16, marginBottom: 12, paddingHorizontal: 16, paddingTop: 16 },
    ground: { position: 'absolute', left: 0, top: 0, right: 0, bottom: 0, backgroundColor: 'transparent' },
    line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 12, marginBottom: 4 },
    name: { flex: 1 },
    divider: { height: 0.5, marginTop: 8, backgroundColor: colors.line },
    last: { flex: 1, marginBottom: 0 },
    rules: { alignSelf: 'stretch' },
    rule: { marginBottom: 8, lineHeight: 21 },
  }),
  panel: { height: Math.min(w(480), screen.height * 0.7) },
};
