import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { showDialog, useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors, gradients } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Svga } from '#/base/views/svga';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { Card } from '#/components/dialog/card';
import type { FeatureViews, RoomViewProps } from '#/features/room/feature_views';
import { constructTime } from '#/utils/time_util';
import type { ConvertRewardDuvArurController } from './convert_reward_feature';

/** Shows the host the reward and the time until it is earned. */
function ConvertRewardDuvarur({ room }: RoomViewProps) {
  const reward = room.convertRewardDuvArurController;
  useRedraw(reward);
  if (!reward?.isShown) return null;
  return (
    <Tap sinks guard role="button" hitSlop={4} onPress={() => explain(reward)} style={s.pendant}>
      <Txt size={14} weight={600} color={colors.gold}>{`${reward.reward}元红包`}</Txt>
      <Svga src="images/conversation_to_private_icon.svga" style={s.packet} />
      <Gradient colors={GOLD} style={s.time}>
        <Txt size={12} weight={600} color={DARK} style={s.digits}>
          {reward.isFinished ? '已完成' : constructTime(reward.remainTime)}
        </Txt>
      </Gradient>
    </Tap>
  );
}

export const convertRewardViews = { privateReward: ConvertRewardDuvarur } satisfies FeatureViews;

const explain = ({ reward, linkDuration }: ConvertRewardDuvArurController) =>
  void showDialog(<ConvertRewardPopup reward={reward} seconds={linkDuration} />);

function ConvertRewardPopup({ reward, seconds }: { reward: number; seconds: number }) {
  const route = useRoute();
  return (
    <Card width={248}>
      <Gradient colors={gradients.festive} direction="down" style={s.card}>
        <View style={s.amount}>
          <Txt size={56} weight={700} color={colors.gold}>
            {reward}
          </Txt>
          <Txt size={24} weight={600} color={colors.gold} style={s.unit}>
            元
          </Txt>
        </View>
        <Txt size={14} weight={600} color={colors.white} style={s.words}>
          {`男嘉宾连续在麦\n达${seconds}s即可获得奖励`}
        </Txt>
        <Txt size={12} color={colors.pale}>
          现金5分钟内自动到账
        </Txt>
        <Tap sinks guard role="button" onPress={() => route.close()} style={s.button}>
          <Gradient colors={GOLD} style={s.plate}>
            <Txt size={16} weight={600} color={DARK}>
              好的
            </Txt>
          </Gradient>
        </Tap>
      </Gradient>
    </Card>
  );
}

const GOLD = gradients.gold;
const DARK = colors.bronze;
const s = sheet({
  pendant: {
    width: 92,
    paddingVertical: 6,
    borderRadius: 16,
    alignItems: 'center',
    gap: 2,
    backgroundColor: colors.accent,
  },
  packet: { width: 42, height: 42 },
  time: { minWidth: 72, height: 22, borderRadius: 11, alignItems: 'center', justifyContent: 'center' },
  digits: { fontVariant: ['tabular-nums'] },
  card: { paddingVertical: 22, alignItems: 'center', gap: 10 },
  amount: { flexDirection: 'row', alignItems: 'flex-end' },
  unit: { marginBottom: 10, marginLeft: 3 },
  words: { lineHeight: 21, textAlign: 'center' },
  button: { marginTop: 6 },
  plate: { width: 150, height: 42, borderRadius: 21, alignItems: 'center', justifyContent: 'center' },
});
