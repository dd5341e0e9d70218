import { useState } from 'react';
import { View } from 'react-native';
import { useProvided, useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import type { ChatFeatureViews, ChatViewProps } from '#/components/chat/feature_views';
import { ChatGifts } from '#/components/chat/gifts/chat_gifts';
import { openSocialPage } from '#/components/conversations/social_pages';
import { GiftScreen } from '#/components/gift_effects/gift_screen';
import { ClubChat } from '#/control/clubs/club_chat';
import { ClubEffects } from '#/control/clubs/club_effects';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { giftTagManager } from '#/control/gifts/corner_gift_tag_manager';
import { FreeGiftController } from '#/control/gifts/free_gift_controller';
import { RoomGiftWallGiftType } from '#/model/gift_wall';
import { WaitingRewardBoxWidget } from './reward_box';
import { AnimationTipsWidget } from './tip_bubble';

export const clubGiftViews = { overMessages: Presents, overPage: Effects } satisfies ChatFeatureViews;

/** Whoever taps here means this, and not to put away what lies open below the input. */
const keepsPanel = { onTouchStart: (event: { stopPropagation(): void }) => event.stopPropagation() };

/** At the lower right: what the club gives its members. */
function Presents({ chat }: ChatViewProps) {
  const about = chat.part(ClubChat);
  useRedraw(about);
  if (!about) return null;
  return (
    <View style={s.corner} {...keepsPanel}>
      {!DorvZTConfigManager.instance.cornerFreeGiftOff && <CornerFreeGiftTips chat={chat} gid={about.club.gid ?? 0} />}
      <WaitingRewardBoxWidget club={about.club} role={about.groupRole} />
    </View>
  );
}

/** The gift that the user can give for nothing, and how many he has. Popular members get more of them. */
function CornerFreeGiftTips({ chat, gid }: ChatViewProps & { gid: number }) {
  const [tag] = useState(() => giftTagManager.createTag(gid));
  const { freeGift, showTip } = useProvided(new FreeGiftController(), tag);
  const open = () => {
    if (freeGift.giftNum > 0) chat.part(ChatGifts)?.open({ tab: RoomGiftWallGiftType.bag });
    else openSocialPage('/corner/rank', { pos: 1, gid });
  };
  return (
    <View style={s.gift}>
      <Tap guard sinks role="button" aria-label={`免费礼物 X${freeGift.giftNum}`} onPress={open}>
        <Img src={freeGift.icon} width={56} height={56} placeholder="images/avatar_default.png" style={s.clear} />
        <View style={s.count}>
          <Txt size={10} weight={600} color="#ffffff">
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
  useRedraw(chat.composer);
  return effects && <GiftScreen player={effects.player} isPanelOpen={chat.composer.panel === 'gift'} />;
}

const s = sheet({
  corner: { position: 'absolute', right: 5.5, bottom: 4, gap: 8 },
  gift: { width: 60, height: 60, alignItems: 'center', justifyContent: 'center' },
  clear: { backgroundColor: 'transparent' },
  count: {
    position: 'absolute',
    top: -4,
    right: -4,
    height: 16,
    minWidth: 24,
    paddingHorizontal: 5,
    borderRadius: 8,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.danger,
  },
});
