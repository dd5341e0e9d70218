/*
 * Draws the grid of diamond packages from a `RechargeState`: a notice with a retry if loading
 * failed, six pale placeholders while it loads, and otherwise a tile for each item. Pressing a
 * tile only tells the state which item is chosen; nothing is bought here. The colours come from
 * the `ShopLook` that the caller passes in.
 */
import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { NotLoaded } from '#/components/not_loaded';
import type { ChargeItem } from '#/model/payment';
import type { RechargeState } from './recharge_state';
import { type ShopLook, tileColours } from './shop_look';

interface ItemsProps {
  state: RechargeState;
  look: ShopLook;
}

/** The items on sale. */
export function ChargeItems({ state, look }: ItemsProps) {
  if (state.phase === 'failed')
    return <NotLoaded isLarge what="充值项" retry={() => state.load()} color={look.soft} style={s.nothing} />;
  // `chosen` is compared by identity below, so it has to be one of the objects in `items`; an
  // equal copy would leave every tile unmarked.
  const { items, chosen, phase } = state;
  return (
    <View style={s.grid}>
      {phase === 'loading'
        ? ['a', 'b', 'c', 'd', 'e', 'f'].map((place) => (
            <View key={place} style={[s.item, tileColours(look, false), s.waiting]} />
          ))
        : items.map((item) => (
            <Item key={item.id} item={item} look={look} isChosen={item === chosen} onPress={() => state.choose(item)} />
          ))}
    </View>
  );
}

interface ItemProps {
  item: ChargeItem;
  look: ShopLook;
  isChosen: boolean;
  onPress: () => void;
}

function Item({ item: { num, price, title, type }, look, isChosen, onPress }: ItemProps) {
  const isFirst = type === FIRST;
  // A title wins over the standard text, though a first charge keeps its own tag style either way.
  // With neither, `||` turns an empty title into false, so no tag is drawn and no bare string ends
  // up in a `View`, which React Native rejects.
  const mark = title || (isFirst && '首充有礼'); // on iPhones it may have no title
  return (
    <Tap
      role="radio"
      aria-checked={isChosen}
      aria-label={`${num}钻石 ${price}元`}
      onPress={onPress}
      style={[s.item, tileColours(look, isChosen)]}
    >
      <View style={s.amount}>
        <Img src="images/diamond_new.png" width={16} height={16} style={s.clear} />
        <Txt size={18} weight={700} color={isChosen ? look.chosenInk : look.ink}>
          {num}
        </Txt>
      </View>
      <Txt size={12} color={isChosen ? look.chosenInk : look.soft}>
        {price}元
      </Txt>
      {mark && (
        <View style={[s.tag, isFirst && s.first]}>
          <Txt size={10} weight={500} color={colors.white} lines={1}>
            {mark}
          </Txt>
        </View>
      )}
    </Tap>
  );
}

/**
 * May stand below `Item`, which reads it only when rendering, after the whole module has run.
 */
const FIRST = 1;

/**
 * Three tiles need 3 × 109.6 + 2 × 9 = 346.8 of width. The failure notice is as high as three rows
 * of them: 3 × 78 + 2 × 9 = 252.
 */
const s = sheet({
  clear: { backgroundColor: 'transparent' },
  nothing: { height: 252 },
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: 9 },
  item: {
    width: 109.6,
    height: 78,
    paddingTop: 8, // room for the tag
    borderRadius: 12,
    borderWidth: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
    overflow: 'hidden',
  },
  waiting: { opacity: 0.6 },
  amount: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  tag: {
    position: 'absolute',
    left: 0,
    top: 0,
    maxWidth: 100,
    height: 17,
    paddingHorizontal: 7,
    borderBottomRightRadius: 8,
    backgroundColor: colors.accent,
    justifyContent: 'center',
  },
  first: { right: 0, maxWidth: 110, borderBottomRightRadius: 0, backgroundColor: colors.amber, alignItems: 'center' },
});
