import type { ReactNode } from 'react';
import { View } from 'react-native';
import { showDialog, useRoute } from '#/base/navigation';
import { numerals } from '#/base/numerals';
import { sheet } from '#/base/screen';
import { colors, gradients } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Icon } from '#/base/views/icon';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { JhButton } from '#/components/jh_button';
import { click } from '#/control/track/event';
import type { ActivityDetailInfo, ChatNewActivityGiftModel, ChatNewActivityModel } from '#/model/paid_greeting';
import { useCountdown } from './countdown';
import { paidGreetings, usePaidGreetings } from './use_paid_greetings';

const trackBack = click('paysayhi_chat_quliaotian');

/** Explains what a talk brings, and what it takes. */
export function showRewardPop(task: ActivityDetailInfo, activity: ChatNewActivityModel) {
  void paidGreetings()?.learn(task.uid);
  void showDialog(<TaskPop opened={task} activity={activity} />);
}

function TaskPop({ opened, activity }: { opened: ActivityDetailInfo; activity: ChatNewActivityModel }) {
  const task = usePaidGreetings()?.taskWith(opened.uid) ?? opened;
  return task.isPaidInMoney ? <MoneyPop task={task} /> : <GiftsPop task={task} {...activity} />;
}

function GiftsPop({ task, firstStage: first, secondStage: second }: Stages & { task: ActivityDetailInfo }) {
  const promise = (stage?: ChatNewActivityGiftModel) =>
    `有效聊天超过${stage?.round ?? 0}轮,即可获得${stage?.giftName ?? ''}礼物(${stage?.giftPrice ?? 0}钻石)`;
  return (
    <RewardPop
      task={task}
      panel={
        <View style={s.gifts}>
          <Gift stage={first} />
          <Gift stage={second} />
        </View>
      }
      promise={`你在倒计时结束前与该用户${promise(first)}，${promise(second)}。`}
      rule="有效聊天：双方互相聊天信息均超过1句"
    />
  );
}

type Stages = Pick<ChatNewActivityModel, 'firstStage' | 'secondStage'>;

const Gift = ({ stage }: { stage?: ChatNewActivityGiftModel }) =>
  stage?.round !== undefined && (
    <View style={s.gift}>
      <Txt size={12} color={colors.muted}>
        有效{stage.round}句话
      </Txt>
      <Img src={stage.giftIcon} width={56} height={56} fit="contain" style={s.clear} />
      <Txt size={14} weight={500} color={colors.accent} lines={1}>
        {stage.giftName}
      </Txt>
    </View>
  );

const MoneyPop = ({ task }: { task: ActivityDetailInfo }) => (
  <RewardPop
    task={task}
    panel={
      <View style={s.money}>
        <Txt size={40} weight={700} color={colors.accent} style={s.number}>
          {task.taskIncome.toFixed(1)}
          <Txt size={16}> 元</Txt>
        </Txt>
        <Txt size={12} color={colors.muted}>
          今日已赚:{task.incomeToday}元
        </Txt>
      </View>
    }
    promise={`你在倒计时结束前与该用户有效聊天超过${task.total}轮（引导用户上传头像可只完成${task.avatarRound}轮），则可以领取该奖金。`}
    rule={`有效聊天：双方互相聊天信息均超过${task.total}句。`}
  />
);

interface RewardPopProps {
  task: ActivityDetailInfo;
  panel: ReactNode;
  promise: string;
  rule: string;
}

function RewardPop({ task, panel, promise, rule }: RewardPopProps) {
  const route = useRoute();
  const talk = () => {
    trackBack();
    route.close();
  };
  return (
    <Gradient colors={gradients.sky} direction="down" style={s.card}>
      <Txt size={20} weight={600} color={colors.accent}>
        聊聊奖励
      </Txt>
      <View style={s.panel}>
        {panel}
        <Countdown task={task} />
      </View>
      <View style={s.words}>
        <Txt size={14} color={colors.bronze} style={s.line}>
          {promise}
        </Txt>
        <Txt size={14} color={colors.bronze} style={s.line}>
          {rule}
        </Txt>
      </View>
      <Txt size={16} weight={600} color={colors.ink}>
        当前有效聊天轮数：{task.complete}轮
      </Txt>
      <Txt size={12} color={colors.faint}>
        让对方多和你聊天可以更快获得奖励哦。
      </Txt>
      <JhButton guard text="去聊天" width={260} onPressed={talk} style={s.talk} />
      <Tap role="button" aria-label="关闭" onPress={() => route.close()} style={s.close}>
        <Icon name="x-bold" size={16} color={colors.muted} />
      </Tap>
    </Gradient>
  );
}

/** Hours, minutes and seconds in a box each. */
function Countdown({ task }: { task: ActivityDetailInfo }) {
  const parts = useCountdown(task).split(':');
  const all = parts.length < 3 ? ['00', ...parts] : parts;
  return (
    <View style={s.countdown}>
      {all.map((part, i) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: they are places
        <View key={i} style={s.countdown}>
          {i > 0 && <Txt color={colors.accent}>:</Txt>}
          <View style={s.part}>
            <Txt size={16} weight={600} color={colors.white} style={s.number}>
              {part}
            </Txt>
          </View>
        </View>
      ))}
    </View>
  );
}

const s = sheet({
  card: {
    width: 321,
    paddingTop: 22,
    paddingBottom: 24,
    paddingHorizontal: 20,
    borderRadius: 20,
    alignItems: 'center',
    gap: 6,
    backgroundColor: colors.card,
  },
  panel: {
    alignSelf: 'stretch',
    marginTop: 10,
    paddingVertical: 16,
    borderRadius: 16,
    gap: 14,
    alignItems: 'center',
    backgroundColor: colors.card,
  },
  gifts: { flexDirection: 'row', alignSelf: 'stretch' },
  gift: { flex: 1, alignItems: 'center', gap: 4 },
  money: { alignItems: 'center' },
  number: { fontFamily: numerals },
  clear: { backgroundColor: 'transparent' },
  countdown: { flexDirection: 'row', alignItems: 'center', gap: 5 },
  part: {
    minWidth: 32,
    height: 28,
    paddingHorizontal: 5,
    borderRadius: 8,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.accentSoft,
  },
  words: { marginVertical: 10, gap: 6 },
  line: { lineHeight: 20 },
  talk: { marginTop: 12 },
  close: {
    position: 'absolute',
    top: 6,
    right: 6,
    width: 40,
    height: 40,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
