/*
 * Shows the host the amount that the rain has brought, as a dialog with a single button. The
 * caller passes a parsed `RainReward`; the dialog lays out its texts over the reward's picture and
 * tracks both its opening and the tap that closes it. It doesn't look at `rewardLuckyFlag` itself,
 * so callers must check that before opening it.
 */
import { View } from 'react-native';
import { showDialog, useRoute } from '#/base/navigation';
import { int, record, text } from '#/base/record';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { PoppingIn } from '#/components/popping_in';
import { trackRainResult, trackRainResultClose } from '#/control/track/track_rewards';

/**
 * The amount is text and is shown as it came, with `rewardMoneyCompany` beside it as a separate,
 * smaller text. The flag falls back to 0, so a message without it counts as having no amount.
 */
export class RainReward extends record({
  rewardTitle: text(''),
  rewardSubtitle: text(''),
  rewardMoney: text(''),
  rewardMoneyCompany: text(''),
  rewardImageUrl: text(''),
  /** 1 if there is an amount to show. */
  rewardLuckyFlag: int(0),
}) {}

/** What the rain has brought the host. */
export function showLiveRoomRedEnvelopes(reward: RainReward) {
  void showDialog(<LiveRoomRedEnvelopes reward={reward} />, { safeArea: false });
  trackRainResult();
}

function LiveRoomRedEnvelopes({ reward }: { reward: RainReward }) {
  const route = useRoute();
  // Runs only for the button, so a dialog that goes away by other means isn't tracked as closed
  // here.
  const close = () => {
    trackRainResultClose();
    route.close();
  };
  return (
    <PoppingIn>
      <View role="dialog" aria-label={reward.rewardTitle} style={s.card}>
        <Img src={reward.rewardImageUrl} width={375} height={442} fit="fill" style={s.ground} />
        <Txt size={16} color={colors.bronze} lines={1}>
          {reward.rewardTitle}
        </Txt>
        <View style={s.sum}>
          <Txt size={50} weight={600} color={colors.accent}>
            {reward.rewardMoney}
          </Txt>
          <Txt size={24} weight={600} color={colors.accent}>
            {reward.rewardMoneyCompany}
          </Txt>
        </View>
        <Txt size={20} color={colors.gold} lines={1} style={s.subtitle}>
          {reward.rewardSubtitle}
        </Txt>
        <Tap sinks guard role="button" onPress={close} style={s.button}>
          <Img src="images/live_room_activity_reward_bottom.png" width={217} height={70} style={s.ground} />
          <Txt size={18} weight={600} color={colors.bronze}>
            继续直播
          </Txt>
        </Tap>
      </View>
    </PoppingIn>
  );
}

/**
 * `ground` lies behind the texts and takes no room in the layout. Aligning `sum` by baseline sets
 * the text of size 24 on the same line as the amount of size 50. The fixed parts take 69 + 64 +
 * 128 + 20 + 70 = 351 of the 442, which leaves 91 for the title and the subtitle.
 */
const s = sheet({
  card: { width: 375, height: 442, paddingTop: 69, alignItems: 'center' },
  ground: { position: 'absolute', left: 0, top: 0, backgroundColor: 'transparent' },
  sum: { height: 64, flexDirection: 'row', alignItems: 'baseline', gap: 3 },
  subtitle: { marginTop: 128 },
  button: { width: 217, height: 70, marginTop: 20, alignItems: 'center', justifyContent: 'center' },
});
