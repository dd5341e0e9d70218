import { ScrollView, View } from 'react-native';
import { activityAction } from '#/api/activity_action';
import { toastFailure } from '#/api/request';
import { Controller, useModel } from '#/base/controller';
import { showSheet, useRoute } from '#/base/navigation';
import { numerals } from '#/base/numerals';
import { screen, sheet, w } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Panel } from '#/base/views/panel';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { NotLoaded } from '#/components/not_loaded';
import { SheetHead } from '#/components/sheet_head';
import { type RewardContionModel, type RewardItemModel, RewardSkyDownModel } from '#/model/reward';
import { LIVE_WINDOW, termOf } from './reward_texts';

const DETAILS = 3;

interface TaskDetail {
  taskId: number;
  title: string;
  name: string;
  /** Over a room, which stays in sight. */
  isHalfScreen: boolean;
}

/** What a red packet from the sky is given for, and how far the user has come. */
export const showTaskDetail = (task: TaskDetail) =>
  task.isHalfScreen
    ? showSheet(<TaskDetailPage {...task} />, { full: true, dim: 0 })
    : showSheet(<TaskDetailPage {...task} />, { side: 'right', dim: 0 });

class SkyDown extends Controller {
  reward?: RewardSkyDownModel;
  hasFailed = false;

  constructor(readonly taskId: number) {
    super();
  }

  override onInit() {
    void this.load();
  }

  readonly load = async () => {
    const answer = await this.whileOpen(activityAction.doGetRewardSkyDown(DETAILS, this.taskId));
    if (!answer) return;
    this.reward = answer.read((data) => RewardSkyDownModel.fromJson(data));
    this.hasFailed = !this.reward;
    if (this.hasFailed) toastFailure(answer);
    this.update();
  };
}

function TaskDetailPage({ taskId, title, name, isHalfScreen }: TaskDetail) {
  const { reward, hasFailed, load } = useModel(() => new SkyDown(taskId));
  const isInYuan = taskId === LIVE_WINDOW;
  const content = (
    <ScrollView showsVerticalScrollIndicator={false} contentContainerStyle={s.content}>
      <Banner reward={reward} name={name} isInYuan={isInYuan} />
      <View style={s.body}>
        <View style={s.header}>
          <Txt size={16} weight={600} color={colors.ink}>
            领取条件
          </Txt>
          <Txt size={14} color={colors.faint} lines={1} style={s.term}>
            {reward && termOf(reward)}
          </Txt>
        </View>
        {hasFailed && <NotLoaded what="任务" retry={load} style={s.missing} />}
        {reward?.list.map(
          (level, i) =>
            // biome-ignore lint/suspicious/noArrayIndexKey: they have nothing else
            level && <Level key={i} level={level} unit={reward.rewardUnit} isInYuan={isInYuan} />,
        )}
      </View>
      <Txt size={12} color={colors.faint} style={s.tips}>
        结束直播后，该段直播时长才计入任务中
      </Txt>
    </ScrollView>
  );
  return isHalfScreen ? (
    <Panel style={s.half}>
      <Bar title={title} back="consumption_back" />
      {content}
    </Panel>
  ) : (
    <View style={s.whole}>
      <View style={s.top}>
        <Bar title={title} back="activity_heavenly_red_packet_detail_back" />
      </View>
      {content}
    </View>
  );
}

function Bar({ title, back }: { title: string; back: string }) {
  const route = useRoute();
  return (
    <SheetHead
      title={title}
      before={
        <Tap guard role="button" aria-label="返回" onPress={() => route.close()} style={s.back}>
          <Img src={`images/${back}.png`} width={24} height={24} style={s.clear} />
        </Tap>
      }
    />
  );
}

interface RewardProps {
  reward?: RewardSkyDownModel;
  name: string;
  isInYuan: boolean;
}

const Banner = ({ reward, name, isInYuan }: RewardProps) => (
  <View style={s.banner}>
    <Img src="images/activity_heavenly_red_packet_detail_bg.png" width={355} height={110} style={s.ground} />
    {!reward ? (
      <View style={s.sum} />
    ) : isInYuan ? (
      <View style={[s.sum, s.inYuan]}>
        <Txt size={reward.reward > 99 ? 44 : 62} color={colors.accent} style={s.number}>
          {reward.reward}
        </Txt>
        <Txt size={18} weight={600} color={colors.accent}>
          元
        </Txt>
        <Img src="images/activity_heavenly_red_packet_detail_icon.png" width={14} height={25.5} style={s.charm} />
      </View>
    ) : (
      <View style={s.sum}>
        <Txt size={18} weight={600} color={colors.accent}>
          {reward.rewardUnit}
        </Txt>
        <Txt size={40} color={colors.accent} style={s.number}>
          {reward.reward}
        </Txt>
      </View>
    )}
    <View style={s.about}>
      <Txt size={20} weight={600} color={colors.gold} lines={1}>
        {name || '天降红包奖励'}
      </Txt>
      <Txt size={12} color={colors.gold} lines={1}>
        完成任务后红包自动进入账户中
      </Txt>
    </View>
  </View>
);

interface LevelProps {
  level: RewardItemModel;
  unit: string;
  isInYuan: boolean;
}

const STATES: Record<number, string> = { 2: '结算中', 3: '已发放' };

function Level({ level: { process, reward, contion }, unit, isInYuan }: LevelProps) {
  const isOpen = process === 1;
  const colour = isOpen ? colors.gold : colors.accent;
  return (
    <View style={s.level}>
      <View style={s.conditions}>
        {contion.map(
          (condition, i) =>
            // biome-ignore lint/suspicious/noArrayIndexKey: they have nothing else
            !!condition?.contion && <Condition key={i} condition={condition} />,
        )}
      </View>
      <View style={s.state}>
        <Img
          src={`images/activity_card_bg_${isOpen ? 'un' : ''}completed.png`}
          width={90}
          height={90}
          style={s.ground}
        />
        <View style={[s.amount, isInYuan && s.inYuan]}>
          {!isInYuan && (
            <Txt size={12} weight={600} color={colour}>
              {unit}
            </Txt>
          )}
          <Txt size={isInYuan ? 29 : 21} color={colour} style={s.number}>
            {reward}
          </Txt>
          {isInYuan && (
            <Txt size={12} weight={600} color={colour}>
              元
            </Txt>
          )}
        </View>
        <Txt size={12} weight={600} color={colors.gold}>
          {STATES[process] ?? '未完成'}
        </Txt>
      </View>
    </View>
  );
}

const Condition = ({ condition: { title, process, contion, unit, ratio } }: { condition: RewardContionModel }) => (
  <View style={s.condition}>
    <Txt size={16} color={colors.muted} lines={1}>
      {title}
    </Txt>
    <View style={s.progress}>
      <View style={s.track}>
        <View style={[s.filled, { width: `${100 * ratio}%` }]} />
      </View>
      <Txt size={12} color={colors.faint} lines={1} style={s.count}>
        <Txt size={16} color={colors.amber} style={s.number}>
          {process}
        </Txt>
        <Txt size={16} style={s.number}>
          /{contion}
        </Txt>
        {!!unit && `（${unit}）`}
      </Txt>
    </View>
  </View>
);

const s = {
  ...sheet({
    half: { height: 385, backgroundColor: colors.ground, boxShadow: shadows.float },
    top: { paddingTop: screen.top / w(1), marginBottom: 10, backgroundColor: colors.card },
    back: { height: 56, paddingHorizontal: 14, justifyContent: 'center' },
    clear: { backgroundColor: 'transparent' },
    content: { paddingHorizontal: 10, paddingBottom: 24 },
    banner: { height: 110, borderRadius: 8, flexDirection: 'row', alignItems: 'center', overflow: 'hidden' },
    ground: { position: 'absolute', left: 0, top: 0, backgroundColor: 'transparent' },
    sum: { width: 128, height: 92, alignItems: 'center', justifyContent: 'center' },
    inYuan: { flexDirection: 'row', alignItems: 'baseline' },
    charm: { position: 'absolute', top: 10, right: 8, backgroundColor: 'transparent' },
    number: { fontFamily: numerals },
    about: { flex: 1, paddingLeft: 6, paddingRight: 10, gap: 6 },
    body: { marginTop: 10, borderRadius: 8, backgroundColor: colors.card },
    header: { height: 48, paddingHorizontal: 14, flexDirection: 'row', alignItems: 'center' },
    term: { flexShrink: 1 },
    missing: { paddingVertical: 24 },
    level: {
      minHeight: 110,
      paddingHorizontal: 14,
      paddingVertical: 10,
      borderTopWidth: 0.5,
      borderColor: colors.line,
      flexDirection: 'row',
      alignItems: 'center',
      gap: 10,
    },
    conditions: { flex: 1, gap: 12 },
    condition: { gap: 6 },
    progress: { flexDirection: 'row', alignItems: 'center', gap: 6 },
    track: { width: 118, height: 9, borderRadius: 4.5, overflow: 'hidden', backgroundColor: colors.blush },
    filled: { height: 9, borderRadius: 4.5, backgroundColor: colors.amber },
    count: { flexShrink: 1 },
    state: { width: 90, height: 90, alignItems: 'center', justifyContent: 'space-between', paddingVertical: 10 },
    amount: { flex: 1, alignItems: 'center', justifyContent: 'center' },
    tips: { marginTop: 16, textAlign: 'center' },
  }),
  whole: { width: screen.width, height: screen.height, backgroundColor: colors.ground } as const,
};
