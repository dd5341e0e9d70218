/*
 * Lays a button over the messages of a chat that leads to the dialog for giving a free gift. It
 * reads its state from the chat's ChatFreeGift part, redraws with it, and shows nothing while that
 * part is missing or has no tip. A press hides the tip first and then opens the dialog with the
 * same part, whose action does the sending.
 */
import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import type { ChatFeatureViews, ChatViewProps } from '#/features/chat/feature_views';
import { ChatFreeGift } from './chat_free_gift';
import { showNewUserMaleSendGiftPop } from './free_gift_pops';

/** Reminds a new man of the free gift for this woman. */
function FreeGiftTip({ chat }: ChatViewProps) {
  const gifts = chat.part(ChatFreeGift);
  // Stays above the early return, because hooks must run in the same order on each render.
  useRedraw(gifts);
  if (!gifts?.hasTip) return null;
  const open = () => {
    gifts.hideTip();
    void showNewUserMaleSendGiftPop(gifts);
  };
  return (
    <Tap guard sinks role="button" onPress={open} style={s.tip}>
      <Img src="images/task_center_gift_reward.png" width={32} height={32} style={s.clear} />
      <Txt size={14} weight={500} color={colors.ink}>
        送她一份免费礼物
      </Txt>
    </Tap>
  );
}

export const freeGiftViews = { overMessages: FreeGiftTip } satisfies ChatFeatureViews;

const s = sheet({
  tip: {
    position: 'absolute',
    right: 12,
    bottom: 10,
    height: 40,
    paddingLeft: 6,
    paddingRight: 14,
    borderRadius: 20,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    backgroundColor: colors.card,
    boxShadow: shadows.float,
  },
  clear: { backgroundColor: 'transparent' },
});
