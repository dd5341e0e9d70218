/*
 * Shows three dialogs about free gifts: how many were granted, an offer to send one, and a reward
 * that was received. The first two are built on a common card, which closes its own route after a
 * delay or sooner through its button. The third has no timer and closes with a tap on its front
 * picture. The offer is the one that changes anything: it runs the sending action of the part that
 * its caller hands in.
 */
import { type ReactNode, useEffect } from 'react';
import { View } from 'react-native';
import { showDialog, useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { Card } from '#/components/dialog/card';
import { JhButton } from '#/components/jh_button';
import { PoppingIn } from '#/components/popping_in';
import { showQuestion } from '#/utils/dialog_util';
import type { ChatFreeGift } from './chat_free_gift';

/** After so many milliseconds the cards close by themselves. */
const STAYS = 7000;

/** Tells a new man how many free gifts were granted. */
export const showNewUserMaleGiftPop = (giftNum: number) => showQuestion(<NewUserGiftShow giftNum={giftNum} />);

/** Offers to give one of them to the woman of the chat. */
export const showNewUserMaleSendGiftPop = (gifts: ChatFreeGift) => showDialog(<NewUserMaleSendGift gifts={gifts} />);

/** Tells a woman that her answer was rewarded. */
export const showRewardGiftReceivedDialog = () => showDialog(<RewardGiftReceivedDialog />);

function NewUserGiftShow({ giftNum }: { giftNum: number }) {
  const route = useRoute();
  return (
    <GiftCard width={315}>
      <Txt size={18} weight={600} color={colors.ink}>
        新用户福利
      </Txt>
      <Txt size={14} color={colors.muted}>
        感谢遇见你，小小礼物请笑纳
      </Txt>
      <Gift />
      <Txt size={18} weight={600} color={colors.accent}>
        心动x{giftNum}
      </Txt>
      <Txt size={14} color={colors.faint}>
        福利礼物只可用于聊天哦！
      </Txt>
      <JhButton text="知道了" onPressed={() => route.close()} {...button} />
    </GiftCard>
  );
}

/**
 * The action belongs to the chat's part and not to the card, so opening the card again doesn't
 * create another one. The button gets the same action as its act.
 */
function NewUserMaleSendGift({ gifts: { sending } }: { gifts: ChatFreeGift }) {
  const route = useRoute();
  const send = async () => {
    // The card waits for the run to settle and then closes, whatever the run resolves to. The
    // result isn't looked at here.
    await sending.run();
    route.close();
  };
  return (
    <GiftCard width={320}>
      <Txt size={18} weight={600} color={colors.ink} style={s.words}>
        {'她收到礼物会很高兴\n马上给她小惊喜'}
      </Txt>
      <Gift />
      <Txt size={14} color={colors.faint}>
        本次送礼免费
      </Txt>
      <JhButton text="免费送出" act={sending} onPressed={() => void send()} {...button} />
    </GiftCard>
  );
}

function GiftCard({ width, children }: { width: number; children: ReactNode }) {
  const route = useRoute();
  // The count starts when the card mounts. The cleanup stops it on unmount, so a card closed by
  // its button after 2000 ms leaves no timer that would call close again at 7000. A changed route
  // starts the full time anew.
  useEffect(() => {
    const timer = setTimeout(() => route.close(), STAYS);
    return () => clearTimeout(timer);
  }, [route]);
  return (
    <Card width={width}>
      <View style={s.card}>{children}</View>
    </Card>
  );
}

const Gift = () => <Img src="images/task_center_gift_reward.png" width={120} height={120} style={s.clear} />;

/**
 * Spread into the buttons of both cards, which keeps their width and distance equal.
 */
const button = { width: 174, style: { marginTop: 8 } };

/**
 * The picture behind is positioned absolutely and so takes no room in the layout. The box
 * therefore centres the front picture alone: 330 in a height of 420 leaves 45 above and below.
 */
function RewardGiftReceivedDialog() {
  const route = useRoute();
  return (
    <View style={s.reward}>
      <Img src="images/reward_gift_back.png" width={375} height={420} style={[s.clear, s.light]} />
      <PoppingIn>
        <Tap guard role="button" aria-label="开心收下" onPress={() => route.close()}>
          <Img src="images/reward_gift_front.png" width={280} height={330} style={s.clear} />
        </Tap>
      </PoppingIn>
    </View>
  );
}

const s = sheet({
  card: { alignItems: 'center', gap: 10, paddingTop: 28, paddingBottom: 28 },
  words: { textAlign: 'center', lineHeight: 27 },
  clear: { backgroundColor: 'transparent' },
  reward: { width: 375, height: 420, alignItems: 'center', justifyContent: 'center' },
  light: { position: 'absolute', left: 0, top: 0 },
});
