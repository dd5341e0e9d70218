import { View } from 'react-native';
import { TaskSignRequestAction } from '#/api/task_center_action';
import { type Route, showDialog, useRoute } from '#/base/navigation';
import { sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Svga } from '#/base/views/svga';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { CloseMark } from '#/components/close_mark';
import { JhButton } from '#/components/jh_button';
import {
  trackGrowth,
  trackGrowthClick,
  trackSignOffer,
  trackSignOfferClick,
  trackSignOfferClose,
  trackSignResult,
  trackSignResultClick,
} from '#/control/track/track_tasks';
import { SignTaskModel, type TaskNotificationModel, type TaskRewardModel } from '#/model/task';
import { taskPops } from './sign_in';
import { buildWidgetDesc, type TaskPopViewAdapter } from './task_pop_look';

interface Shown {
  /** A web page has brought it. */
  isFromWeb?: boolean;
}

/** Shows what a task or signing in has brought, or offers to sign in. */
export async function showTaskPop(reward: SignTaskModel | TaskNotificationModel, { isFromWeb = false }: Shown = {}) {
  const look = buildWidgetDesc(reward);
  if (!look) return;
  void TaskSignRequestAction.windowConfirmAction();
  if (look.viewType === 'linkCard') {
    await showDialog(<LinkCardPop look={look} />);
    taskPops.signTaskModel = undefined; // offered once
    return;
  }
  const track = tracksOf(reward, isFromWeb);
  track.shown?.();
  await showDialog(<TaskPopViewPage look={look} onSure={track.sure} onClose={track.closed} />);
}

function tracksOf(
  reward: SignTaskModel | TaskNotificationModel,
  isFromWeb: boolean,
): Partial<Record<'shown' | 'sure' | 'closed', () => void>> {
  if (reward instanceof SignTaskModel)
    return {
      shown: () => trackSignOffer(reward),
      sure: () => trackSignOfferClick(reward),
      closed: () => trackSignOfferClose(reward),
    };
  if (reward.taskType === 'growing') return { shown: () => trackGrowth(reward), sure: () => trackGrowthClick(reward) };
  return reward.taskType === 'sign' && isFromWeb ? { shown: trackSignResult, sure: trackSignResultClick } : {};
}

interface PopProps {
  look: TaskPopViewAdapter;
  onSure?: () => void;
  onClose?: () => void;
}

function TaskPopViewPage({ look, onSure, onClose }: PopProps) {
  const route = useRoute();
  const { viewType, title, desc, bgImage, height, btnText, giftDesc, topGiftList, bottomGiftList } = look;
  const isAlone = viewType === 'one' || viewType === 'days';
  const [first] = topGiftList;
  const [next] = bottomGiftList ?? [];
  const close = () => {
    route.close();
    onClose?.();
  };
  return (
    <View role="dialog" aria-label={title} style={[s.card, { minHeight: height && w(height) }]}>
      <View style={s.ground}>{bgImage && <Img src={`images/${bgImage}.png`} width={302} />}</View>
      <View style={s.head}>
        <Txt size={24} weight={600} color={colors.ink} lines={1}>
          {title}
        </Txt>
        <Txt size={12} color={colors.muted} lines={1} style={s.desc}>
          {desc}
        </Txt>
      </View>
      <View style={s.rewards}>
        {isAlone
          ? first && <Reward reward={first} size={110} />
          : topGiftList.map((reward, i) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: the list doesn't change
              <View key={i} style={[s.tile, { width: w(viewType === 'two' ? 127 : 85) }]}>
                <Reward reward={reward} size={viewType === 'two' ? 80 : 53} />
              </View>
            ))}
      </View>
      {viewType === 'days' && next && (
        <>
          <View style={s.tomorrow}>
            <View style={s.line} />
            <Txt size={12} color={colors.faint}>
              明日签到奖励
            </Txt>
            <View style={s.line} />
          </View>
          <Reward reward={next} size={57} />
        </>
      )}
      <Tap sinks guard role="button" onPress={() => closeAndAct(route, look, onSure)} style={s.button}>
        <Img src="images/task_pop_btn_bg_img.png" width={245} height={42} style={s.below} />
        <Txt size={16} weight={600} color={colors.white}>
          {btnText || '知道了'}
        </Txt>
      </Tap>
      {isAlone && !!giftDesc && (
        <Txt size={12} color={colors.faint} lines={1}>
          {giftDesc}
        </Txt>
      )}
      <Tap role="button" aria-label="关闭" hitSlop={6} onPress={close} style={s.close}>
        <CloseMark />
      </Tap>
    </View>
  );
}

/** Closes the pop-up first: what its button does may open a page or another dialog. */
function closeAndAct(route: Route, { sureFunc }: TaskPopViewAdapter, track?: () => void) {
  if (!route.close()) return;
  track?.();
  void sureFunc();
}

const Reward = ({ reward: { iconLarge, label }, size }: { reward: TaskRewardModel; size: number }) => (
  <View style={s.reward}>
    <Img src={iconLarge} width={size} height={size} fit="contain" style={s.clear} />
    <Txt size={size > 100 ? 16 : 12} weight={500} color={colors.ink} lines={1}>
      {label}
    </Txt>
  </View>
);

/** Offers to go on the mic of this room with the card that was just won. */
function LinkCardPop({ look }: { look: TaskPopViewAdapter }) {
  const route = useRoute();
  return (
    <View role="dialog" aria-label={look.title} style={s.linkCard}>
      <View style={s.paper}>
        <Txt size={20} weight={700} color={colors.ink}>
          {look.title}
        </Txt>
        <Txt size={14} color={colors.muted} lines={2} style={s.service}>
          {look.desc}
        </Txt>
        <View style={s.choice}>
          <JhButton text="等下看看" onPressed={() => route.close()} kind="quiet" width={120} />
          <Tap sinks guard role="button" aria-label="免费上麦" onPress={() => closeAndAct(route, look)} style={s.toMic}>
            <Svga src="images/btn_sm.svga" style={s.toMic} />
          </Tap>
        </View>
      </View>
      <Img src={look.topGiftList[0]?.iconLarge} fit="contain" style={s.prize} />
    </View>
  );
}

const s = sheet({
  card: { width: 302, borderRadius: 20, paddingBottom: 16, alignItems: 'center', backgroundColor: colors.card },
  ground: { position: 'absolute', left: 0, top: 0, right: 0, bottom: 0, borderRadius: 20, overflow: 'hidden' },
  below: { position: 'absolute', left: 0, top: 0, backgroundColor: 'transparent' },
  clear: { backgroundColor: 'transparent' },
  head: { alignSelf: 'stretch', paddingLeft: 22, paddingRight: 50, paddingTop: 26 },
  desc: { height: 19, lineHeight: 19, marginTop: 4 },
  rewards: {
    flexGrow: 1,
    alignSelf: 'stretch',
    paddingHorizontal: 14,
    paddingTop: 16,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
  },
  tile: { paddingVertical: 14, borderRadius: 16, backgroundColor: colors.dim },
  reward: { alignItems: 'center', gap: 8, paddingHorizontal: 4 },
  tomorrow: { marginVertical: 12, flexDirection: 'row', alignItems: 'center', gap: 10 },
  line: { width: 52, height: 1, backgroundColor: colors.line },
  button: { width: 245, height: 42, marginTop: 22, marginBottom: 7, alignItems: 'center', justifyContent: 'center' },
  close: { position: 'absolute', top: 4, right: 4 },
  linkCard: { width: 333, height: 280, paddingTop: 38, alignItems: 'center' },
  paper: {
    width: 333,
    height: 242,
    paddingTop: 58,
    borderRadius: 20,
    alignItems: 'center',
    backgroundColor: colors.card,
  },
  prize: { position: 'absolute', top: 8, width: 100, height: 75, backgroundColor: 'transparent' },
  service: { marginTop: 12, paddingHorizontal: 30, lineHeight: 21, textAlign: 'center' },
  choice: { marginTop: 'auto', marginBottom: 30, flexDirection: 'row', alignItems: 'center', gap: 14 },
  toMic: { width: 145, height: 44 },
});
