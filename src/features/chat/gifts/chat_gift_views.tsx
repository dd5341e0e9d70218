/*
 * Draws the gift button of a chat's composer and the panel that it opens. Both views look up the
 * chat's `ChatGifts` part and show nothing without it. The button calls `open`, which sets the tab
 * and the receiver first and then switches the composer to the panel. What the panel shows is held
 * by `ChatGiftPanel` and its wall, so the views keep no state and draw again when either reports a
 * change. A tap on a gift goes to `tapGift`, which buys it, takes it from the backpack or asks for
 * a receiver first.
 */
import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { useBack } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { LevelProgressWidget } from '#/components/level/level_progress';
import { day, PanelLook } from '#/components/panel_look';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { isProfitHidden } from '#/control/config/user_config_manager';
import { BalanceBar, Pill } from '#/features/gifts/wall/balance_bar';
import { Gifts } from '#/features/gifts/wall/gift_grid';
import { Corners, Expiry, GiftPicture, HeldCount } from '#/features/gifts/wall/gift_parts';
import { GiftTabs, PageMark } from '#/features/gifts/wall/gift_tabs';
import { showChargeDialog } from '#/features/wallet/charge_prompts';
import type { GiftModel } from '#/model/gift';
import { RoomGiftWallGiftType as Tab } from '#/model/gift_wall';
import { ComposerKey } from '../composer_key';
import type { ChatFeatureViews, ChatViewProps } from '../feature_views';
import type { ChatGiftPanel } from './chat_gift_panel';
import { ChatGifts } from './chat_gifts';

/**
 * The key `gift` is the same word that `ChatGifts.open` hands to the composer to show the panel;
 * change them together.
 */
export const chatGiftViews = { action: GiftButton, gift: PanelInChat, order: 2 } satisfies ChatFeatureViews;

function GiftButton({ chat }: ChatViewProps) {
  const gifts = chat.part(ChatGifts);
  return gifts ? (
    <ComposerKey name="gift-fill" label="礼物" color={colors.accent} onPress={() => gifts.open()} />
  ) : null;
}

function PanelInChat({ chat }: ChatViewProps) {
  const gifts = chat.part(ChatGifts);
  // Stands before the check for `gifts`, because hooks must run in the same order at every render.
  // Going back hides the panel and leaves the chat open.
  useBack(() => {
    chat.composer.setShowBottomFunctionWrap('hidden');
    return true;
  });
  return gifts ? <ChatGiftWrap panel={gifts.panel} /> : null;
}

/** What can be given in a chat. A tap gives it at once. */
function ChatGiftWrap({ panel }: { panel: ChatGiftPanel }) {
  useRedraw(panel);
  // The phase and the list of gifts are read off the wall, which changes on its own while it
  // loads; watching only the panel would miss that.
  useRedraw(panel.wall);
  const { group, wall } = panel;
  // In a private chat the tabs stay. In a group they go only once the wall is loaded and its list
  // is empty: with phase 'loaded' and 0 gifts this is false, but while the offer is still loading
  // it is true.
  const hasTabs = !group || wall.phase !== 'loaded' || wall.giftList.length > 0;
  return (
    <PanelLook value={day}>
      <View role="dialog" aria-label="礼物">
        {DorvZTConfigManager.instance.giftWallLevelProgress && <LevelProgressWidget theme="light" />}
        {group && <Receiver panel={panel} />}
        {hasTabs && <GiftTabs panel={panel} />}
        <Gifts panel={panel} Cell={GiftCell} emptyBag="images/gift_wrap_bag_normal.png" />
        <View style={s.pageMark}>
          <PageMark panel={panel} />
        </View>
        <BalanceBar recharge={<Pill words="充值 >" onPress={() => void showChargeDialog()} />} />
      </View>
    </PanelLook>
  );
}

function GiftCell({ gift, panel }: { gift: GiftModel; panel: ChatGiftPanel }) {
  // The same tab makes `tapGift` take the gift out of the backpack, so only here do the expiry and
  // the number held matter.
  const isHeld = panel.tab === Tab.bag;
  // The tap doesn't wait for `tapGift`, which shows refusals and failed answers to the user
  // itself.
  return (
    <Tap
      sinks
      guard={gift.giftContinue !== 1 && 'own'} // combo gifts are meant for quick taps
      role="button"
      aria-label={`${gift.name} ${gift.price}钻`}
      onPress={() => void panel.tapGift(gift)}
      style={s.cell}
    >
      <GiftPicture gift={gift} />
      <Txt size={10} weight={600} color={colors.faint} style={s.price}>
        {gift.price} 钻
      </Txt>
      <Txt size={12} lines={1} color={colors.ink} style={s.name}>
        {gift.name}
      </Txt>
      {isHeld && <Expiry gift={gift} />}
      <Corners gift={gift} />
      {isHeld && <HeldCount gift={gift} />}
    </Tap>
  );
}

/** The member of a group who gets the gifts. */
function Receiver({ panel: { receiver, chooseReceiver } }: { panel: ChatGiftPanel }) {
  // `receiver` is a getter, read anew at each render; it is undefined for a group's owner until a
  // member is chosen, hence the prompt. `chooseReceiver` can be taken off the panel like this
  // because it is an arrow function; an ordinary method would lose its `this`.
  return (
    <View style={s.receiver}>
      <View style={s.ring}>
        <Img src={receiver?.portrait} width={36} height={36} radius={18} placeholder="images/avatar_default.png" />
      </View>
      <Txt size={14} weight={600} lines={1} color={colors.ink} style={s.nick}>
        {receiver ? `送给${receiver.nick}` : '请选择收礼人'}
      </Txt>
      {!isProfitHidden() && (
        <Txt size={12} color={colors.faint}>
          （送礼物加好友）
        </Txt>
      )}
      <Tap guard role="button" aria-label="选择成员" onPress={() => void chooseReceiver()} style={s.change}>
        <Icon name="caret-right-bold" size={14} color={colors.muted} />
      </Tap>
    </View>
  );
}

/**
 * Four cells of 93.75 fill a width of 375. The ring is 36 for the portrait plus 1 of padding and 1
 * of border on both sides, 40 in all, so a radius of 20 makes it a circle.
 */
const s = sheet({
  pageMark: { height: 10, alignItems: 'center', justifyContent: 'center' },
  cell: { width: 93.75, height: 120, paddingTop: 10, alignItems: 'center' },
  price: { marginTop: 5 },
  name: { marginTop: 3, maxWidth: 84 },
  receiver: { height: 50, paddingLeft: 14, flexDirection: 'row', alignItems: 'center' },
  ring: { padding: 1, borderWidth: 1, borderRadius: 20, borderColor: colors.accentSoft },
  nick: { marginLeft: 8, flexShrink: 1 },
  change: { marginLeft: 'auto', width: 48, height: 48, alignItems: 'center', justifyContent: 'center' },
});
