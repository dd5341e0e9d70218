import { useRedraw } from '#/base/controller';
import { numerals } from '#/base/numerals';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { click } from '#/control/track/event';
import type { ChatFeatureViews, ChatViewProps } from '#/features/chat/feature_views';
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
    <Tap guard role="button" aria-label={`聊聊奖励 ${progress}`} onPress={explain} style={s.strip}>
      <Img src={picture} width={30} height={30} fit="contain" style={s.clear} />
      <Txt size={14} weight={500} color={colors.ink}>
        聊聊奖励
      </Txt>
      <Txt size={14} weight={600} color={colors.accent} style={s.progress}>
        {progress}
      </Txt>
      {task.expireAt > 0 && <TimeLeft task={task} />}
    </Tap>
  );
}

export const taskViews = { belowHead: ChatNewGiftComponent } satisfies ChatFeatureViews;

/** The picture of what comes next, and how many of the turns for it are done. */
function rewardOf({ total, complete, isPaidInMoney }: ActivityDetailInfo, activity: ChatNewActivityModel) {
  if (isPaidInMoney) return { picture: activity.coinIcon, progress: `${complete}/${total}` };
  const { firstStage: first, secondStage: second } = activity;
  if (first?.round === undefined || second?.round === undefined) return { picture: '', progress: '' };
  if (complete < first.round) return { picture: first.giftIcon, progress: `${complete}/${first.round}` };
  const turns = second.round - first.round;
  return { picture: second.giftIcon, progress: `${Math.min(complete - first.round, turns)}/${turns}` };
}

const TimeLeft = ({ task }: { task: ActivityDetailInfo }) => (
  <Txt size={12} color={colors.accent} style={s.number}>
    {useCountdown(task)}
  </Txt>
);

const s = sheet({
  strip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    height: 40,
    paddingHorizontal: 16,
    backgroundColor: colors.blush,
  },
  clear: { backgroundColor: 'transparent' },
  progress: { flex: 1, fontFamily: numerals },
  number: { fontFamily: numerals },
});
