/*
 * Draws the gift messages of a chat: a gift that was given, a free gift with the state of its
 * claim, and a tip that suggests a gift. Each view takes a parsed row and draws nothing if the row
 * has no gift. The free gift and the tip only display; `GiftCard` can also lead back to giving,
 * through the chat's `ChatGifts` part.
 */
import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors, gradients } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import { paidGreetings } from '#/features/greetings/paid/use_paid_greetings';
import { isMe } from '#/model/dadavav';
import { Card, CardButton, CardButtons } from '../cards/card';
import type { ImMessageSendFreeGift, ImMessageSendGift, ImMessageSendGiftTip } from '../messages';
import type { RowProps } from '../rows';
import { ChatGifts } from './chat_gifts';

/** A gift and its receiver, who can give one back. */
export function GiftCard({ row, chat, isMine }: RowProps<ImMessageSendGift>) {
  const { gift, giftCount, recipientUser, sender } = row;
  if (!gift) return null;
  // In a group others see the card too, so the button is only for the one who got the gift. It
  // opens the panel with the sender as receiver; in a private chat `ChatGifts.open` drops that
  // choice and the default receiver stays.
  const isForMe = !isMine && isMe(recipientUser.id);
  // A price of 0 is never shown. On the cards of others any other price is; on the user's own
  // cards `paidGreetings` may hide it for this gift, and where it gives no answer the price is
  // shown.
  return (
    <Card isMine={isMine}>
      <View style={s.about}>
        <Img src={gift.icon} width={64} height={64} fit="contain" style={s.clear} />
        <View style={s.words}>
          <Txt size={14} weight={600} lines={1} color={colors.ink}>
            送给 {recipientUser.nick}
          </Txt>
          <Txt size={12} lines={1} color={colors.muted}>
            <Txt size={12} weight={600} color={colors.accent}>
              {giftCount}
            </Txt>
            个{gift.name}
          </Txt>
          {gift.price !== 0 && (!isMine || (paidGreetings()?.getChatDiamondDisplayBool(gift.id) ?? true)) && (
            <Txt size={12} lines={1} color={colors.faint}>
              {gift.price} 个钻石
            </Txt>
          )}
        </View>
      </View>
      {isForMe && (
        <CardButtons>
          <CardButton text="点击回赠" isMain onPress={() => chat.part(ChatGifts)?.open({ to: sender })} />
        </CardButtons>
      )}
    </Card>
  );
}

/** By status, 0 until the gift is claimed and 1 from then on: the words for the receiver and for the sender. */
const STATES: Record<number, [got: (yuan: string) => string, given: string]> = {
  0: [() => '回复消息直接领取', '免费礼物'],
  1: [(yuan) => `已领取 +${yuan} 元`, '对方已领取'],
};
/**
 * Deliberately has no entry in `STATES`, so its words come from `OVER`; the number itself is
 * needed only to make the sender's card pale.
 */
const EXPIRED = 2;
/**
 * The words for every status without an entry in `STATES`: 2, but also a number that this code
 * doesn't know.
 */
const OVER: (typeof STATES)[number] = [() => '已过期', '礼物已退回'];

/** A free gift of a new user. The receiver claims it by answering. */
export function FreeGiftCard({ row: { gift, giftStatus = 0 }, isMine }: RowProps<ImMessageSendFreeGift>) {
  if (!gift) return null;
  // A row without a status counts as 0, not yet claimed. With status 1 and a `freeGiftPrice` of
  // '0.5', the receiver reads '已领取 +0.5 元' and the sender '对方已领取'.
  const [got, given] = STATES[giftStatus] ?? OVER;
  // Pale means that nothing is left to do or to wait for, which differs by side: at status 1 the
  // receiver's card is pale, while the sender's keeps its full color until status 2.
  const isPale = isMine ? giftStatus === EXPIRED : giftStatus !== 0;
  return (
    <View style={[s.free, isMine && s.mine, isPale && s.pale]}>
      <Gradient colors={gradients.accent} style={[s.pill, isMine ? s.minePill : s.theirPill]}>
        <Txt size={14} weight={600} lines={1} color={colors.white}>
          {isMine ? '送出1个 ' : '收到1个 '}
          {gift.name || '心动'}
        </Txt>
        <Txt size={12} lines={1} color={colors.white}>
          {isMine ? given : got(gift.freeGiftPrice)}
        </Txt>
      </Gradient>
      <Img
        src={gift.icon || 'images/task_center_gift_reward.png'}
        width={58}
        height={58}
        fit="contain"
        style={[s.clear, s.onPill, isMine && s.atLeft]}
      />
    </View>
  );
}

/** Suggests a gift to the members of a club. */
export const GiftTip = ({ row: { content, gift } }: RowProps<ImMessageSendGiftTip>) =>
  gift && (
    <Card>
      <View style={s.about}>
        <Img src={gift.icon} width={48} height={48} fit="contain" style={s.clear} />
        <View style={s.words}>
          <Txt size={14} lines={2} color={colors.ink}>
            {content}
          </Txt>
          <Txt size={12} lines={1} color={colors.faint}>
            1个{gift.name}
            {'  '}
            {gift.price}个钻
          </Txt>
        </View>
      </View>
    </Card>
  );

/**
 * The picture of a free gift lies over the round end of the pill: of 206 in width the pill takes
 * 177 and the picture 58, so they overlap by 29. The paddings of 32 and 36 on that side keep the
 * words clear of it. `atLeft` comes on top of `right: 0`; as the width is fixed, `left` wins.
 */
const s = sheet({
  about: { flexDirection: 'row', alignItems: 'center', gap: 12, paddingVertical: 10, paddingHorizontal: 14 },
  words: { flex: 1, gap: 4 },
  clear: { backgroundColor: 'transparent' },
  free: { flexDirection: 'row', width: 206, height: 58 },
  mine: { justifyContent: 'flex-end' },
  pale: { opacity: 0.54 },
  pill: { width: 177, height: 58, justifyContent: 'center', gap: 4 },
  theirPill: {
    paddingLeft: 14,
    paddingRight: 32,
    borderTopLeftRadius: 8,
    borderBottomLeftRadius: 8,
    borderTopRightRadius: 44,
    borderBottomRightRadius: 44,
  },
  minePill: {
    paddingLeft: 36,
    paddingRight: 12,
    borderTopLeftRadius: 44,
    borderBottomLeftRadius: 44,
    borderTopRightRadius: 8,
    borderBottomRightRadius: 8,
  },
  onPill: { position: 'absolute', right: 0 },
  atLeft: { left: 0 },
});
