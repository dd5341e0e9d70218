import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { numerals } from '#/base/numerals';
import { sheet } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import type { ChatFeatureViews, ChatViewProps } from '#/components/chat/feature_views';
import { click } from '#/control/track/event';
import type { ActivityDetailInfo, ChatNewActivityModel } from '#/model/paid_greeting';
import { ChatTask } from './chat_task';
import { useCountdown } from './countdown';
import { showRewardPop } from './reward_pop';
import { usePaidGreetings } from './use_paid_greetings';

const track = [click('paysayhi_chat_reward'), click('paysayhi_siliaojianglirukou')];

/** What the matchmaker gets next for the talk, how far it is, and how much time is left. */
function ChatNewGiftComponent({ chat }: ChatViewProps) {
  const greetings = usePaidGreetings();
  useRedraw(chat);
  const task = chat.part(ChatTask)?.task;
  const activity = greetings?.activity;
  if (!task || !activity) return null;
  const { picture, progress } = rewardOf(task, activity);
  const explain = () => {
    for (const tell of track) tell();
    showRewardPop(task, activity);
  };
  return (
    <Tap sinks guard role="button" aria-label={`聊聊奖励 ${progress}`} onPress={explain} style={s.badge}>
      <Img src={picture} width={44} height={44} fit="contain" style={s.clear} />
      {!!progress && (
        <View style={s.progress}>
          <Txt size={10} weight={600} color="#ffffff" style={s.number}>
            {progress}
          </Txt>
        </View>
      )}
      {task.expireAt > 0 && <TimeLeft task={task} />}
    </Tap>
  );
}

export const taskViews = { overMessages: ChatNewGiftComponent } satisfies ChatFeatureViews;

/** The picture of what comes next, and how many of the turns for it are done. */
export function rewardOf({ total, complete, isPaidInMoney }: ActivityDetailInfo, activity: ChatNewActivityModel) {
  if (isPaidInMoney) return { picture: activity.coinIcon, progress: `${complete}/${total}` };
  const { firstStage: first, secondStage: second } = activity;
  if (first?.round === undefined || second?.round === undefined) return { picture: '', progress: '' };
  if (complete < first.round) return { picture: first.giftIcon, progress: `${complete}/${first.round}` };
  const turns = second.round - first.round;
  return { picture: second.giftIcon, progress: `${Math.min(complete - first.round, turns)}/${turns}` };
}

const TimeLeft = ({ task }: { task: ActivityDetailInfo }) => (
  <View style={s.time}>
    <Txt size={10} color="#ffffff" style={s.number}>
      {useCountdown(task)}
    </Txt>
  </View>
);

const s = sheet({
  badge: {
    position: 'absolute',
    right: 10,
    bottom: 82,
    width: 60,
    height: 64,
    borderRadius: 16,
    paddingTop: 4,
    alignItems: 'center',
    backgroundColor: 'rgba(255, 255, 255, 0.94)',
    boxShadow: shadows.float,
  },
  clear: { backgroundColor: 'transparent' },
  progress: {
    position: 'absolute',
    top: -6,
    right: -4,
    height: 17,
    paddingHorizontal: 6,
    borderRadius: 9,
    justifyContent: 'center',
    backgroundColor: colors.accent,
  },
  time: {
    position: 'absolute',
    bottom: -5,
    height: 17,
    paddingHorizontal: 6,
    borderRadius: 9,
    justifyContent: 'center',
    backgroundColor: '#f0455f',
    boxShadow: '0 0 0 1px #fff3b8',
  },
  number: { fontFamily: numerals },
});
