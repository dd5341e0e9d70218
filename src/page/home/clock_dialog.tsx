/*
 * Shows the dialog of the check-ins a user makes by going live, in one of three looks that the
 * server's number selects. The dialog itself only signs the user up and closes with true or with
 * nothing; the function that opened it waits for that result and then opens a room, follows a link
 * or stops. Each look's name is also part of the tracking events for showing, agreeing and
 * closing.
 */
import { View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { toastFailure } from '#/api/request';
import { userAction } from '#/api/user_action';
import { useModel } from '#/base/controller';
import { useRoute } from '#/base/navigation';
import { int, type Json, map, record, text } from '#/base/record';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { CloseMark } from '#/components/close_mark';
import { Card } from '#/components/dialog/card';
import { JhButton } from '#/components/jh_button';
import { Act } from '#/control/act';
import { followLink } from '#/features/links/follow';
import { openOwnRoom } from '#/features/room/opening/open_own_room';
import { isUserOnLive } from '#/features/room/pre_check';
import { showQuestion } from '#/utils/dialog_util';

const RED = colors.accent;
/**
 * The number of boxes drawn and the number told in the texts; the widths of the boxes are made for
 * seven as well.
 */
const TIMES = 7;

/** The server's numbers for the dialog: it invites to take part, shows the check-ins so far, or (2) that all are made. */
const [INVITATION, PROGRESS] = [0, 1];
/**
 * The index is the server's number, so the order must not change. The names end up in event names
 * such as "clock_involved_show".
 */
const LOOKS = [
  { name: 'involved', head: 'clock_dialog_head', title: '开播打卡领金币' },
  { name: 'condition', head: 'clock_dialog_head', title: '打卡进度' },
  { name: 'successful', head: 'clock_dialog_done', title: '恭喜完成全部打卡' },
];
type Look = (typeof LOOKS)[number];

/** The user's check-ins, each made by going live in an own room, as the server sends them. */
class Clock extends record({
  type: int(PROGRESS),
  /** Where an invitation leads. */
  jumpUrl: text(''),
  /** Check-ins so far. */
  process: int(0),
  /** Coins by the number of the check-in. */
  clock: map(),
  /** Where the dialog leads once all check-ins are made. */
  jumpUri: text(''),
}) {}

/** Shows the check-ins. */
export async function showClockDialog(told: Json) {
  const clock = Clock.fromJson(told);
  // A number outside 0 to 2 finds no look, and neither a dialog nor an event follows.
  const look = LOOKS[clock.type];
  if (!look) return;
  maidianApi.upload(`clock_${look.name}_show`, 'visit');
  const goesOn = await showQuestion<boolean>(<ClockDialogWidget clock={clock} look={look} />);
  // The cross closes the dialog without a value, so this event counts everyone who left without
  // the button.
  if (!goesOn) return maidianApi.upload(`clock_${look.name}_close`, 'click');
  // Whether the user is live is asked again here, since it may have changed while the dialog was
  // open. Someone already live stays where he is.
  if (clock.type === PROGRESS) {
    if (!isUserOnLive()) await openOwnRoom();
    return;
  }
  // An invitation and the finished check-ins have separate links; an empty one leads nowhere.
  const link = clock.type === INVITATION ? clock.jumpUrl : clock.jumpUri;
  if (link) followLink(link);
}

function ClockDialogWidget({ clock, look: { name, head, title } }: { clock: Clock; look: Look }) {
  const route = useRoute();
  const { type } = clock;
  const goOn = useModel(
    () =>
      new Act(async () => {
        maidianApi.upload(`clock_${name}_agree`, 'click');
        // The sign-up is awaited before the dialog closes, so the link of the invitation opens
        // only after the server has answered. A refusal shows a toast, and the dialog still closes
        // with true.
        if (type === INVITATION) {
          const answer = await userAction.dopPartinSignTask();
          if (answer.errorCode !== 0) toastFailure(answer);
        }
        route.close(true);
      }),
  );
  // Matches what happens after closing: the button speaks of going live only if a room would be
  // opened, and otherwise merely confirms.
  const button = type === INVITATION ? '立即参加' : type === PROGRESS && !isUserOnLive() ? '去开播打卡' : '我知道了';
  return (
    <View style={s.all}>
      <Card width={310}>
        <Img src={`images/${head}.png`} width={310} height={145} />
        <View style={s.content}>
          <Txt size={20} weight={700} color={colors.ink}>
            {title}
          </Txt>
          {type === PROGRESS ? (
            <CheckIns clock={clock} />
          ) : (
            <Txt size={14} color={colors.muted} style={s.about}>
              {type === INVITATION ? `自己开播就能打卡，一共${TIMES}次` : `${TIMES}次打卡都做到了，真棒`}
            </Txt>
          )}
          <JhButton text={button} act={goOn} onPressed={() => void goOn.run()} width={260} />
        </View>
      </Card>
      <Tap guard role="button" aria-label="关闭" onPress={() => route.close()} style={s.close}>
        <CloseMark on="page" />
      </Tap>
    </View>
  );
}

/**
 * Draws one box for each check-in, numbered from 1 as in the server's map of coins. With 2
 * check-ins made and 50 coins under number 3, boxes 1 and 2 read "已打卡", box 3 "50金币" and the rest
 * "待打卡".
 */
const CheckIns = ({ clock: { process, clock } }: { clock: Clock }) => (
  <View style={s.items}>
    {Array.from({ length: TIMES }, (_, i) => {
      const number = i + 1;
      const isDone = number <= process;
      // A missing or unreadable amount counts as 0, and the box then shows its state in words.
      const coins = Number(clock?.[number]) || 0;
      // Coins come first: a box with coins keeps their icon and amount even when it is done, and
      // only its colours tell the difference.
      const icon = coins ? 2 : isDone ? 1 : 3;
      const colour = isDone ? RED : colors.bronze;
      return (
        <View key={number} style={[s.item, number === TIMES && s.wide, isDone && s.done]}>
          <Txt size={12} color={colour}>
            第{number}次
          </Txt>
          <Img src={`images/clock_tip${icon}.png`} width={34} height={34} style={s.clear} />
          <Txt size={12} weight={500} color={colour}>
            {coins ? `${coins}金币` : isDone ? '已打卡' : '待打卡'}
          </Txt>
        </View>
      );
    })}
  </View>
);

/**
 * Four boxes of 65 and three gaps of 6 fill the row of 278. The second row holds two such boxes
 * and the last one, whose 136 is two boxes and a gap, so changing one width means changing the
 * others.
 */
const s = sheet({
  all: { alignItems: 'center' },
  content: { alignItems: 'center', paddingTop: 10, paddingBottom: 24 },
  about: { marginTop: 10, marginBottom: 26 },
  items: { width: 278, flexDirection: 'row', flexWrap: 'wrap', gap: 6, marginTop: 16, marginBottom: 22 },
  item: {
    width: 65,
    height: 84,
    borderRadius: 12,
    borderWidth: 1,
    borderColor: colors.gold,
    backgroundColor: colors.cream,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 3,
  },
  wide: { width: 136 },
  done: { borderColor: colors.amber, backgroundColor: colors.gold },
  clear: { backgroundColor: 'transparent' },
  close: { marginTop: 16, padding: 8 },
});
