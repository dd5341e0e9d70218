/*
 * Shows a dialog with the reward sums and a list of tasks, of which the waiting ones can be
 * claimed. One `MatchMakerTasks` model, made from the server's JSON, knows the chosen task, the
 * open row and the payment. The rows read it while drawing and send their presses back to it. The
 * lower button closes the dialog and leads on to further rewards, while the close mark only
 * closes.
 */
import { useEffect } from 'react';
import { ScrollView, View } from 'react-native';
import { useModel } from '#/base/controller';
import { emiter } from '#/base/events';
import { showDialog, useRoute } from '#/base/navigation';
import { numerals } from '#/base/numerals';
import type { Json } from '#/base/record';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { ActWords } from '#/components/act_words';
import { CloseMark } from '#/components/close_mark';
import { trackHallWindows, trackHallWindowsClick, trackRewardTab } from '#/control/track/track_rewards';
import { RoomAgent } from '#/features/room/room_agent';
import { showHostTaskSheet } from './host_task_top_sheet';
import { type MatchMakerTask, MatchMakerTasks, type Payment } from './matchmaker_tasks';

/** Lets a matchmaker claim rewards. `told`: the tasks, as the server sends them. */
export const showMatchMakerTasks = (told: Json) => void showDialog(<MatchMakerTaskPop told={told} />);

function MatchMakerTaskPop({ told }: { told: Json }) {
  const state = useModel(() => new MatchMakerTasks(told));
  const route = useRoute();
  // The empty list makes this run once per opening and not at each redraw. React takes what the
  // arrow returns as a clean-up, so `trackHallWindows` must return nothing or a function.
  useEffect(() => trackHallWindows(), []);
  // The dialog closes first, so that the sheet or the tab takes its place and doesn't come up
  // while it is still open.
  const leave = () => {
    route.close();
    trackHallWindowsClick();
    const room = RoomAgent.getLatestJoinRoom(); // a host on air stays in the room
    // Having no room and having one that can't be pulled down end the same way, with the event for
    // the reward tab.
    if (room?.hostTasks.canPull) showHostTaskSheet(room);
    else emiter.emit('jump_to_reward_tab');
    // Sent for both ways out, with the same total that the dialog showed.
    trackRewardTab(state.total);
  };
  return (
    <View style={s.whole}>
      <View role="dialog" aria-label="红娘奖励" style={s.card}>
        <Img src="images/matchmaker_task_bg.png" width={350} height={439} style={s.ground} />
        <Sums state={state} />
        <ScrollView style={s.list} showsVerticalScrollIndicator={false}>
          {state.tasks.map((task, i) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: the list doesn't change
            <TaskRow key={i} task={task} state={state} />
          ))}
        </ScrollView>
        <Tap sinks guard role="button" onPress={leave} style={s.button}>
          <Img src="images/matchmaker_task_btn.png" width={214} height={50} style={s.ground} />
          <Txt size={18} weight={600} color={colors.bronze}>
            查看更多奖励
          </Txt>
        </Tap>
      </View>
      <Tap role="button" aria-label="关闭" hitSlop={8} onPress={() => route.close()}>
        <CloseMark on="page" />
      </Tap>
    </View>
  );
}

/** The sum of all rewards, and the random one. */
function Sums({ state: { total, random } }: { state: MatchMakerTasks }) {
  // An undefined `random` means there is no random reward, while 0 means it is still to come and
  // shows the waiting picture. A `total` of 12 with `random` 0 gives ¥12, a plus and that picture;
  // 0 with 5 gives only the other picture and ¥5. The plus needs both sides, and a total of 0
  // isn't written out.
  return (
    <View style={s.sums}>
      {total > 0 && (
        <Txt size={44} weight={700} color={colors.white} style={s.number}>
          ¥{total}
        </Txt>
      )}
      {total > 0 && random !== undefined && (
        <Txt size={30} weight={700} color={colors.gold}>
          +
        </Txt>
      )}
      {random !== undefined && (
        <View style={s.random}>
          <Img
            src={`images/matchmaker_task_random_${random > 0 ? 'get' : 'wait'}.png`}
            width={40}
            height={40}
            style={s.clear}
          />
          {random > 0 && (
            <Txt size={24} weight={700} color={colors.gold} style={s.number}>
              ¥{random}
            </Txt>
          )}
        </View>
      )}
    </View>
  );
}

interface TaskProps {
  /**
   * Must be the very object from `state.tasks`: the row compares it with `state.open` by identity,
   * so a copy would never open.
   */
  task: MatchMakerTask;
  state: MatchMakerTasks;
}

/**
 * A waiting task has a button on its right, any other a text. That text is the reward, such as
 * '+5元' for 5, except for a host reward whose `needReward` is 1, which shows its `subTitle`.
 * Received rewards are faint, the others have the accent colour.
 */
function TaskRow({ task, state }: TaskProps) {
  // Only changes the words and colours, from '领任务' to '确认'. Both presses call the same
  // `state.press`, so telling the first from the confirming one is left to the model.
  const isChosen = state.isChosen(task);
  // The button's label for screen readers starts with the task's title, because several rows can
  // have buttons with the same word. The choice of payment sits below the line, inside the same
  // row, and only for the task that is `state.open`.
  return (
    <View style={s.task}>
      <View style={s.line}>
        <Txt size={16} color={colors.ink} lines={1} style={s.title}>
          {task.title}
        </Txt>
        {task.isWaiting ? (
          <Tap
            sinks
            guard
            role="button"
            hitSlop={8}
            aria-label={`${task.title}，${isChosen ? '确认' : '领任务'}`}
            onPress={() => state.press(task)}
            style={[s.claim, isChosen && s.sure]}
          >
            <ActWords act={state.claim} to={task} color={isChosen ? colors.white : colors.accent}>
              <Txt size={14} weight={600} color={isChosen ? colors.white : colors.accent}>
                {isChosen ? '确认' : '领任务'}
              </Txt>
            </ActWords>
          </Tap>
        ) : (
          <Txt size={14} weight={500} color={task.isReceive ? colors.faint : colors.accent}>
            {task.isHostReward && task.needReward === 1 ? task.subTitle : `+${task.reward}元`}
          </Txt>
        )}
      </View>
      {state.open === task && <SelectRewardPop task={task} state={state} />}
    </View>
  );
}

/**
 * The `Record` type demands a name for each `Payment`, so a new kind won't compile until it is
 * added here. The options below come from a list of their own, which needs the new kind as well.
 */
const NAMES: Record<Payment, string> = { diamond: '钻石', coin: '金币' };

/** The choice between diamonds and coins. */
const SelectRewardPop = ({ task, state }: TaskProps) => (
  <View role="radiogroup" style={s.options}>
    {(['diamond', 'coin'] as const).map((payment) => {
      // Nothing about the choice is kept in the option itself. The model's one answer for this
      // task is compared with both kinds, so two options can't be on together: with 'coin', the
      // coins are checked and the diamonds are not.
      const isOn = state.paymentOf(task) === payment;
      return (
        <Tap
          key={payment}
          role="radio"
          aria-checked={isOn}
          aria-label={`${task.amountIn(payment)}${NAMES[payment]}`}
          onPress={() => state.choose(task, payment)}
          style={[s.option, isOn && s.on]}
        >
          <Txt size={20} weight={700} color={isOn ? colors.accent : colors.faint} style={s.number}>
            {task.amountIn(payment)}
          </Txt>
          <Txt size={12} color={isOn ? colors.accent : colors.faint}>
            {NAMES[payment]}
          </Txt>
          {isOn && (
            <View style={s.check}>
              <Icon name="check-bold" size={9} color={colors.white} />
            </View>
          )}
        </Tap>
      );
    })}
  </View>
);

/**
 * The card has the size of its background picture, and `ground` takes that picture out of the
 * layout so that the content lies on it. The sums take 124, the list 229 and the button 20 + 46,
 * together 419 of the 439. `flexGrow: 0` keeps the list at its height, so a longer one scrolls
 * instead of pushing the button down.
 */
const s = sheet({
  whole: { alignItems: 'center', gap: 18 },
  card: { width: 350, height: 439, alignItems: 'center' },
  ground: { position: 'absolute', left: 0, top: 0, backgroundColor: 'transparent' },
  clear: { backgroundColor: 'transparent' },
  sums: { height: 124, paddingTop: 10, flexDirection: 'row', alignItems: 'center', gap: 10 },
  number: { fontFamily: numerals },
  random: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  list: { width: 310, height: 229, flexGrow: 0, paddingHorizontal: 16 },
  task: { borderBottomWidth: 0.5, borderColor: colors.line },
  line: { height: 46, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 10 },
  title: { flexShrink: 1 },
  claim: {
    width: 68,
    height: 28,
    borderRadius: 14,
    borderWidth: 1,
    borderColor: colors.accentSoft,
    alignItems: 'center',
    justifyContent: 'center',
  },
  sure: { borderColor: colors.amber, backgroundColor: colors.amber },
  options: { flexDirection: 'row', gap: 10, paddingBottom: 12 },
  option: {
    flex: 1,
    height: 48,
    borderRadius: 12,
    borderWidth: 1,
    borderColor: 'transparent',
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
    overflow: 'hidden',
    backgroundColor: colors.ground,
  },
  on: { borderColor: colors.accent, backgroundColor: colors.blush },
  check: {
    position: 'absolute',
    right: 0,
    bottom: 0,
    width: 18,
    height: 15,
    borderTopLeftRadius: 8,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.accent,
  },
  button: { width: 214, height: 46, marginTop: 20, alignItems: 'center', justifyContent: 'center' },
});
