/*
 * Puts a club's gift controls above the input of its chat, and the gift effects over the whole
 * page. Both views get their data from parts of the chat controller and show nothing where the
 * part they need is absent. The row follows the club's facts, while the effects follow the
 * composer, which knows whether the gift panel is open.
 */
import { View } from 'react-native';
import { registry, useModel, useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import type { ChatFeatureViews, ChatViewProps } from '#/features/chat/feature_views';
import { ChatGifts } from '#/features/chat/gifts/chat_gifts';
import { openSocialPage } from '#/features/conversations/social_pages';
import { giftTagManager } from '#/features/gifts/club_gift_tags';
import { GiftScreen } from '#/features/gifts/effects/gift_screen';
import { FreeGiftController } from '#/features/gifts/free_gift_controller';
import { RoomGiftWallGiftType } from '#/model/gift_wall';
import { ClubChat } from './club_chat';
import { ClubEffects } from './club_effects';
import { WaitingRewardBoxWidget } from './reward_box';
import { AnimationTipsWidget } from './tip_bubble';

/**
 * `satisfies` checks the slots' names and props but keeps the object's own exact type.
 */
export const clubGiftViews = { aboveInput: Presents, overPage: Effects } satisfies ChatFeatureViews;

/** The treasure box and the free gift, in a row of their own, so that they cover no messages. */
function Presents({ chat }: ChatViewProps) {
  const about = chat.part(ClubChat);
  // Stands before the early return because hooks must run in the same order at each drawing.
  useRedraw(about);
  if (!about) return null;
  return (
    <View style={s.row}>
      <WaitingRewardBoxWidget club={about.club} role={about.groupRole} />
      {!DorvZTConfigManager.instance.cornerFreeGiftOff && <CornerFreeGiftTips chat={chat} gid={about.club.gid ?? 0} />}
    </View>
  );
}

/** How many free gifts the user can give away. Without one, the button leads to the club's ranks. */
function CornerFreeGiftTips({ chat, gid }: ChatViewProps & { gid: number }) {
  // Registered under a tag made from the club's number, so that the controller can be found by
  // club and those of two clubs stay apart.
  const { freeGift, showTip } = useModel(() => registry.put(new FreeGiftController(), giftTagManager.createTag(gid)));
  const open = () => {
    // With a gift left, the panel opens at the bag tab. At 0 the same press opens the ranks, and
    // the badge turns faint.
    if (freeGift.giftNum > 0) chat.part(ChatGifts)?.open({ tab: RoomGiftWallGiftType.bag });
    else openSocialPage('/corner/rank', { pos: 1, gid });
  };
  return (
    <View style={s.gift}>
      <Tap guard sinks role="button" aria-label={`免费礼物 X${freeGift.giftNum}`} onPress={open}>
        <Img src={freeGift.icon} width={36} height={36} placeholder="images/avatar_default.png" style={s.clear} />
        <View style={[s.count, freeGift.giftNum <= 0 && s.none]}>
          <Txt size={10} weight={600} color={colors.white}>
            X{freeGift.giftNum}
          </Txt>
        </View>
      </Tap>
      {showTip && <AnimationTipsWidget text="恭喜获得免费礼物，可赠送给心仪的TA哦～" />}
    </View>
  );
}

function Effects({ chat }: ChatViewProps) {
  const effects = chat.part(ClubEffects);
  // The panel's state lives in the composer, so without this the screen wouldn't learn that the
  // gift panel has opened or closed.
  useRedraw(chat.composer);
  return effects && <GiftScreen player={effects.player} isPanelOpen={chat.composer.panel === 'gift'} />;
}

/**
 * The height of 46 is the 6 of padding above plus the 40 of the gift button. The count hangs over
 * the button's corner through its negative offsets.
 */
const s = sheet({
  row: { height: 46, paddingTop: 6, paddingHorizontal: 16, flexDirection: 'row', justifyContent: 'flex-end', gap: 18 },
  gift: { width: 40, height: 40, alignItems: 'center', justifyContent: 'center' },
  clear: { backgroundColor: 'transparent' },
  count: {
    position: 'absolute',
    top: -2,
    right: -8,
    height: 16,
    minWidth: 24,
    paddingHorizontal: 5,
    borderRadius: 8,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.accent,
  },
  none: { backgroundColor: colors.faint },
});
