/*
 * Renders the pieces that a page of swipeable marriage cards is put together from. Deck draws
 * whatever state the CardDeck passed to it is in, while the page hands in its own badge, empty
 * view and buttons. LikedMe reads the same deck; the link to the user's own card and the search
 * animation read the logged-on user from Dadavav instead. The components keep no state of their
 * own: a tap calls back to the deck, opens something else, or runs the handler that the button was
 * given.
 */
import type { ReactNode } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { useRedraw } from '#/base/controller';
import { nav } from '#/base/navigation';
import { sheet, w } from '#/base/screen';
import { colors, gradients, shadows } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Icon } from '#/base/views/icon';
import { Img } from '#/base/views/img';
import { Svga } from '#/base/views/svga';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import type { Acting } from '#/components/act_words';
import { NotLoaded } from '#/components/not_loaded';
import { showQuickUploadAvatar } from '#/features/avatar/quick_upload_avatar';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';
import type { CardDeck } from './card_deck';
import { CardStack } from './card_stack';

interface DeckProps {
  deck: CardDeck;
  /**
   * Handed on to CardStack as it is; Deck doesn't call it.
   */
  badge?: (left: number) => ReactNode;
  /** Shown once the day's cards are used up. */
  empty: ReactNode;
  /** Lie over the cards' lower end. */
  buttons: ReactNode;
}

/** What both pages share: the search animation, the card stack, and the bar that asks for a portrait. */
export function Deck({ deck, badge, empty, buttons }: DeckProps) {
  // The early returns leave out the buttons and the guide as well, so neither is on screen without
  // the card stack. Any state other than these three falls through to the cards.
  const { state } = deck;
  if (state === 'finding') return <FindAnimation />;
  if (state === 'empty') return empty;
  if (state === 'failed') return <NotLoaded isLarge what="征婚卡" retry={() => deck.refresh()} style={s.failed} />;
  // Order matters here: later siblings are drawn over earlier ones, so the guide, which is placed
  // absolutely, lies on top of the stack and the buttons. closeUploadAvatarBar is passed without
  // its deck and therefore has to work when called on its own.
  return (
    <View style={s.deck}>
      {deck.showUploadAvatarBar && <UploadAvatarBar onClose={deck.closeUploadAvatarBar} />}
      <CardStack deck={deck} badge={badge} />
      {buttons}
      {deck.showGuide && <Svga src="images/blind_guide.svga" once style={s.guide} />}
    </View>
  );
}

function FindAnimation() {
  // Without a logged-on user both values are undefined. The file name then ends in `female`, as it
  // does for any gender other than Gender.male.
  const { gender, portrait } = Dadavav.instance.currentLogonUser ?? {};
  return (
    <View aria-label="正在寻找合适的人" style={s.finding}>
      <View style={s.radar}>
        <Svga
          src={`images/blind_find_${gender === Gender.male ? 'male' : 'female'}.svga`}
          style={StyleSheet.absoluteFill}
        />
        <Img src={portrait} width={90} height={90} radius={45} placeholder="images/avatar_default.png" style={s.own} />
      </View>
    </View>
  );
}

/**
 * The two tap targets are siblings, not nested, so closing the bar doesn't start an upload as
 * well.
 */
function UploadAvatarBar({ onClose }: { onClose: () => void }) {
  // The click is reported before the upload begins, so it counts whether or not the user goes
  // through with it. Nothing waits for the result.
  const upload = () => {
    maidianApi.upload('head_blindcard_click', 'visit');
    void showQuickUploadAvatar({ source: 'data_head_way' });
  };
  return (
    <Gradient colors={gradients.violet} style={s.bar}>
      <Tap guard role="button" onPress={upload} style={s.upload}>
        <Txt size={14} weight={500} color={colors.white} lines={1} style={s.words}>
          上传真实头像，匹配成功率更高哦～
        </Txt>
        <View style={s.go}>
          <Txt size={12} weight={600} color={colors.accent}>
            去上传
          </Txt>
        </View>
      </Tap>
      <Tap role="button" aria-label="不再提示" onPress={onClose} style={s.close}>
        <Icon name="x-bold" size={12} color={colors.white} />
      </Tap>
    </Gradient>
  );
}

/** The first faces of those who like the user's card. */
export function LikedMe({ deck: { likedMeList }, title = '喜欢我' }: { deck: CardDeck; title?: string }) {
  // With nobody in the list the title goes too, so the row takes up no space. A longer list is cut
  // further down: of 8 people the first 3 are drawn, in the deck's order.
  if (!likedMeList.length) return null;
  return (
    <Tap guard role="button" onPress={() => void nav.push('/blind_like_me')} style={s.likedMe}>
      <Txt size={14} color={colors.muted}>
        {title}
      </Txt>
      <View style={s.faces}>
        {likedMeList.slice(0, 3).map(({ id, portrait }) => (
          <Img key={id} src={portrait} width={22} height={22} placeholder="images/avatar_default.png" style={s.face} />
        ))}
      </View>
    </Tap>
  );
}

/** Leads to the user's own card, to change or delete it. */
export function MyCard() {
  // The card page is given this user as its argument, so without one there is nothing to link to.
  const user = Dadavav.instance.currentLogonUser;
  if (!user) return null;
  return (
    <Tap guard role="button" onPress={() => void nav.push('/blind_date_my_card_b', { user })} style={s.mine}>
      <Txt size={14} color={colors.muted}>
        我的征婚卡
      </Txt>
      <Icon name="caret-right-bold" size={12} color={colors.faint} />
    </Tap>
  );
}

export const FilterButton = ({ onPress }: { onPress?: () => void }) => (
  <Tap
    guard
    role="button"
    aria-label="筛选"
    onPress={() => {
      // The caller's handler runs before the navigation and isn't awaited, so work that it starts
      // can still be going on when the filter page opens.
      onPress?.();
      void nav.push('/blind_scoll_choose');
    }}
    style={s.filter}
  >
    <Icon name="sliders-horizontal-bold" size={22} />
  </Tap>
);

/**
 * `act` and `to`, which decide when a button shows its wheel, come in through Acting.
 */
interface CardButtonProps extends Acting {
  /**
   * Serves as the React key and as the spoken label, so two buttons in one row must not share a
   * name.
   */
  name: string;
  /**
   * A bare file name: folder and extension are added when the button is drawn.
   */
  picture: string;
  small?: boolean;
  onPress: () => void;
}

/** What can be done with the front card without dragging it. */
export const CardButtons = ({ buttons }: { buttons: readonly CardButtonProps[] }) => (
  <Gradient colors={gradients.fade} direction="down" style={s.buttons}>
    {buttons.map((button) => (
      <CardButton key={button.name} {...button} />
    ))}
  </Gradient>
);

/**
 * isSlow is asked with this button's own `to`, so buttons that share one act can each show or hide
 * their wheel.
 */
function CardButton({ name, picture, small, onPress, act, to }: CardButtonProps) {
  // Called even when there is no act, because hooks have to run in the same order on every render.
  useRedraw(act);
  return (
    <Tap sinks role="button" aria-label={name} onPress={onPress}>
      <Img src={`images/${picture}.png`} width={small ? 60 : 76} />
      {act?.isSlow(to) && (
        <View style={s.wheel}>
          <ActivityIndicator color={colors.accent} size={w(20)} />
        </View>
      )}
    </Tap>
  );
}

/**
 * Some sizes depend on each other. The wheel is centred across a 76 wide picture, as 16 + 44 + 16
 * = 76. Faces are 22 wide with a margin of -7, so each starts 15 after the one before and overlaps
 * it. The buttons' strip lies over the cards, and `box-none` lets touches that miss a button reach
 * the card beneath.
 */
const s = sheet({
  deck: { flex: 1, paddingBottom: 12 },
  failed: { flex: 1 },
  guide: { position: 'absolute', left: 0, right: 0, bottom: 96, height: 190 },
  finding: { flex: 1, alignItems: 'center', justifyContent: 'center', paddingBottom: 60 },
  radar: { width: 328, height: 328, alignItems: 'center', justifyContent: 'center' },
  own: { borderWidth: 3, borderColor: colors.white, boxShadow: shadows.float },
  bar: { height: 44, flexDirection: 'row', marginHorizontal: 12, marginBottom: 10, borderRadius: 16 },
  upload: { flex: 1, flexDirection: 'row', alignItems: 'center', paddingLeft: 14 },
  words: { flex: 1 },
  go: {
    height: 28,
    paddingHorizontal: 14,
    borderRadius: 14,
    justifyContent: 'center',
    backgroundColor: colors.card,
  },
  close: { width: 40, height: 44, alignItems: 'center', justifyContent: 'center' },
  likedMe: { height: 40, flexDirection: 'row', alignItems: 'center', gap: 6 },
  faces: { flexDirection: 'row' },
  face: { marginRight: -7, borderRadius: 12, borderWidth: 1.5, borderColor: colors.white },
  mine: { height: 40, flexDirection: 'row', alignItems: 'center', gap: 2 },
  filter: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  /** Covers the picture's sign. */
  wheel: {
    position: 'absolute',
    left: 16,
    top: 16,
    width: 44,
    height: 44,
    borderRadius: 22,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.white,
  },
  buttons: {
    position: 'absolute',
    left: 12,
    right: 12,
    bottom: 12,
    height: 108,
    paddingBottom: 10,
    flexDirection: 'row',
    alignItems: 'flex-end',
    justifyContent: 'center',
    gap: 30,
    borderBottomLeftRadius: 16,
    borderBottomRightRadius: 16,
    pointerEvents: 'box-none',
  },
});
