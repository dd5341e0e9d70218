/*
 * Lists the reward tasks of the host, either in a sheet over the room or on a page of its own.
 * `Rewards` loads the tasks and notes the time; `Tasks` hands that time to the rows, where `About`
 * turns it into a countdown. `isInRoom` travels down the same way and reaches `wayTo`, which
 * decides where the button of a row leads.
 */
import { View } from 'react-native';
import { activityAction } from '#/api/activity_action';
import { useModel } from '#/base/controller';
import { nav, showSheet } from '#/base/navigation';
import { useNow } from '#/base/now';
import { sheet } from '#/base/screen';
import { colors, shadows } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Panel } from '#/base/views/panel';
import { Txt } from '#/base/views/txt';
import { CommonHeaderWidget } from '#/components/common_header';
import { JhButton } from '#/components/jh_button';
import { RowsView } from '#/components/rows_view';
import { SheetHead } from '#/components/sheet_head';
import { PagedRows } from '#/control/paged_rows';
import { trackRewardTaskClick } from '#/control/track/track_tools';
import { WebPageDialog } from '#/features/web/web_page_dialog';
import { UrlGenerator } from '#/model/config_url_tool';
import { Dadavav } from '#/model/dadavav';
import { RewardCenterModel } from '#/model/reward';
import { readEach } from '#/utils/read_each';
import { newConstructTime } from '#/utils/time_util';
import { timeOf } from './reward_texts';
import { showTaskDetail } from './task_detail';

/** The id of the task with a countdown. */
const LIMITED = 1008;
/**
 * The values of `jumpType` that `wayTo` knows. A task with another value gets no button.
 */
const PAGE = 1;
const WEB_PAGE = 2;

/**
 * The request carries no page or cursor, so one answer brings the list. Tasks whose `progress` is
 * 0 are dropped before they reach a row.
 */
class Rewards extends PagedRows<RewardCenterModel> {
  /** When the tasks were loaded, in milliseconds: countdowns begin here. */
  toldAt = 0;

  async load() {
    const answer = await activityAction.doGetRewardCenter();
    const items = answer.read(({ list }) => readEach(list, RewardCenterModel).filter(({ progress }) => progress !== 0));
    // An empty list is truthy and counts as loaded. If nothing could be read, the answer itself is
    // returned in place of rows, and `toldAt` keeps its former value.
    if (!items) return answer;
    // Set before the items are returned, so that the new rows count down from the load that
    // brought them.
    this.toldAt = Date.now();
    return { items };
  }
}

/** The host's tasks and rewards, as a sheet over the room. */
export const showHostTaskCenter = () => showSheet(<HostTaskCenterSheet />, { full: true, draggable: false });

function HostTaskCenterSheet() {
  return (
    <Panel style={s.sheet}>
      <SheetHead title="奖励中心" />
      <Tasks isInRoom />
    </Panel>
  );
}

/** The same as a page of its own. */
export default function HostTaskCenterPage() {
  return (
    <View style={s.page}>
      <CommonHeaderWidget title="奖励中心" />
      <Tasks />
    </View>
  );
}

/**
 * `toldAt` is read from the list while a row is drawn, so a row drawn after another load gets the
 * newer time.
 */
function Tasks({ isInRoom = false }: { isInRoom?: boolean }) {
  const list = useModel(() => new Rewards());
  return (
    <RowsView
      list={list}
      nobody="暂时没有任务"
      hint="新的任务会出现在这里"
      top={60}
      row={(task) => <Task task={task} toldAt={list.toldAt} isInRoom={isInRoom} />}
    />
  );
}

interface TaskProps {
  task: RewardCenterModel;
  /**
   * Milliseconds, as `Date.now` gives them, while `countDown` of a task is in seconds.
   */
  toldAt: number;
  isInRoom: boolean;
}

/**
 * The text of `timeOf` takes precedence over the description, and with neither the second line is
 * left out. `About` is drawn only for a task that has a description. The result of `wayTo` serves
 * twice: as the action of the button and as the sign that there is one.
 */
function Task({ task, toldAt, isInRoom }: TaskProps) {
  const { icon, title, reward, desc } = task;
  const open = wayTo(task, isInRoom);
  const time = timeOf(task);
  return (
    <View style={s.task}>
      <Img src={icon} width={44} height={44} radius={12} style={s.clear} />
      <View style={s.words}>
        <Txt size={16} weight={600} color={colors.ink} lines={1}>
          {title}
          {!!reward && <Txt color={colors.accent}>({reward})</Txt>}
        </Txt>
        {time || desc ? (
          <Txt size={12} color={colors.faint} lines={2}>
            {time || <About task={task} toldAt={toldAt} />}
          </Txt>
        ) : null}
      </View>
      {open && (
        <JhButton
          guard
          text="查看"
          kind="soft"
          size="small"
          width={56}
          onPressed={() => {
            trackRewardTaskClick(title);
            open();
          }}
        />
      )}
    </View>
  );
}

/** The description of a task, with a countdown if it has one. */
function About({ task: { taskId, highText, desc, countDown }, toldAt }: Pick<TaskProps, 'task' | 'toldAt'>) {
  // The id alone isn't enough: without `highText` even the limited task shows its plain
  // description.
  if (taskId !== LIMITED || !highText) return desc;
  return (
    <>
      <Txt color={colors.accent}>{highText}</Txt>
      {desc}
      <Txt color={colors.accent}>
        <TimeLeft until={toldAt + countDown * 1000} />
      </Txt>
    </>
  );
}

/**
 * With `toldAt` 1,000,000 and a `countDown` of 90, `until` is 1,090,000. At 1,030,400 there are
 * 59,600 ms left, which round to 60 seconds. Past the end the difference is negative, and
 * `Math.max` holds it at 0.
 */
const TimeLeft = ({ until }: { until: number }) => newConstructTime(Math.max(0, Math.round((until - useNow()) / 1000)));

/** What "查看" opens: over a room a dialog, otherwise a page. Undefined if the task leads nowhere. */
function wayTo(task: RewardCenterModel, isInRoom: boolean) {
  const { jumpType, jumpTarget, taskId, title, name, h5Type } = task;
  if (jumpType === WEB_PAGE) {
    const page = { banner_activity_url: jumpTarget, title, type: h5Type };
    return () => (isInRoom ? WebPageDialog.show(jumpTarget) : nav.push('/banner_activity', page));
  }
  if (jumpType === PAGE && jumpTarget === 'heavenly_red_packet')
    return () => void showTaskDetail({ taskId, title, name, isHalfScreen: isInRoom });
  // Of the remaining tasks only `income` goes on; the others return undefined here.
  if (jumpType !== PAGE || jumpTarget !== 'income') return;
  // Worked out when the row is drawn, not at the press. A user who isn't logged on gets '2', like
  // the other role levels. Only the page takes this value, not the dialog over a room.
  const remove_tab = Dadavav.instance.currentLogonUser?.roleLevel === 2 ? '' : '2';
  return () =>
    isInRoom
      ? WebPageDialog.show(UrlGenerator.getMineTaskCenterPageUrl())
      : nav.push('/personal/myTaskCenter', { remove_tab });
}

const s = sheet({
  sheet: { height: 500, backgroundColor: colors.ground },
  page: { flex: 1, backgroundColor: colors.ground },
  task: {
    marginHorizontal: 16,
    marginTop: 10,
    padding: 14,
    borderRadius: 16,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    backgroundColor: colors.card,
    boxShadow: shadows.card,
  },
  clear: { backgroundColor: 'transparent' },
  words: { flex: 1, gap: 4 },
});
