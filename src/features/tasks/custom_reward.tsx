import type { ReactNode } from 'react';
import { View } from 'react-native';
import { showDialog, useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { CloseMark } from '#/components/close_mark';
import { JhButton } from '#/components/jh_button';
import type { TaskCustomRewardModel } from '#/model/task';

/** What the user has got, or can have for next to nothing. */
export const showTaskCustomReward = (reward: TaskCustomRewardModel) =>
  void showDialog(<TaskCustomReward reward={reward} />);

function TaskCustomReward({ reward }: { reward: TaskCustomRewardModel }) {
  const route = useRoute();
  const leave = (then?: () => void) => () => route.close() && then?.();
  return (
    <RewardCard
      title={reward.title}
      picture={reward.rewardImage}
      name={
        <>
          {!reward.showBadge && <Txt color={colors.muted}>恭喜获得 </Txt>}
          {reward.rewardName}
        </>
      }
      desc={reward.rewardDesc}
      onClose={leave(reward.onClose)}
    >
      <JhButton guard text={reward.btnText} onPressed={leave(reward.onConfirm)} />
      {reward.showBadge && <Img src={reward.badgeImage} width={50} height={18} style={s.badge} />}
    </RewardCard>
  );
}

interface RewardCardProps {
  title: string;
  picture?: string;
  name: ReactNode;
  desc: ReactNode;
  onClose: () => void;
  /** The button. */
  children: ReactNode;
}

/** Shows one thing that the user has got, or can have. */
export const RewardCard = ({ title, picture, name, desc, onClose, children }: RewardCardProps) => (
  <View role="dialog" aria-label={title} style={s.card}>
    <Txt size={18} weight={600} color={colors.ink} style={s.title}>
      {title}
    </Txt>
    <Img src={picture} width={120} height={120} fit="contain" style={s.clear} />
    <Txt size={18} color={colors.accent} lines={1} style={s.name}>
      {name}
    </Txt>
    <Txt size={12} color={colors.faint} lines={1} style={s.desc}>
      {desc}
    </Txt>
    <View style={s.area}>{children}</View>
    <Tap role="button" aria-label="关闭" hitSlop={6} onPress={onClose} style={s.close}>
      <CloseMark />
    </Tap>
  </View>
);

const s = sheet({
  card: {
    width: 315,
    height: 366,
    paddingTop: 28,
    borderRadius: 20,
    alignItems: 'center',
    backgroundColor: colors.card,
  },
  title: { height: 23, marginBottom: 24, lineHeight: 23 },
  clear: { backgroundColor: 'transparent' },
  name: { height: 24, marginTop: 28, lineHeight: 24 },
  desc: { height: 15, marginTop: 7, lineHeight: 15 },
  area: { width: 200, height: 80, paddingTop: 30 },
  badge: { position: 'absolute', top: 20, right: 0, backgroundColor: 'transparent' },
  close: { position: 'absolute', top: 10, right: 10.5 },
});
