/*
 * Draws the bar above a match's chat and leads from there back, to the report page and to an
 * explanation of the progress. The user comes as a prop, while the percentage is read from
 * `MatchController`. `Progress` subscribes to that controller, so a new value set by
 * `updateUserProcNum` appears without the head passing anything on.
 */
import { View } from 'react-native';
import { useController } from '#/base/controller';
import { nav, useRoute } from '#/base/navigation';
import { screen, sheet } from '#/base/screen';
import { colors, gradients, shadows } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';
import { Icon } from '#/base/views/icon';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { BackArrow } from '#/components/back_arrow';
import { UnreadNumberWidget } from '#/components/badge/unread_number';
import { useBadges } from '#/components/badge/use_badges';
import { ReportModel } from '#/model/report';
import type { UserInfo } from '#/model/user';
import { MatchController } from './match_controller';
import { showMatchInfo } from './outcome_dialogs';

/** The head of a match's chat: the name, the progress towards unlocking, and the way to report. */
export function MatchImScreenHead({ user }: { user: UserInfo }) {
  const route = useRoute();
  // `user_info` and `toUid` have to name the same person.
  const report = () =>
    nav.push('/report/report_center', {
      scenes: 'match_im',
      user_info: user,
      report_model: new ReportModel({ reportScene: 2, toUid: user.id }),
    });
  // The padding keeps the row below `screen.top`, while the white ground still reaches the upper
  // edge.
  return (
    <View style={[s.head, { paddingTop: screen.top }]}>
      <View style={s.row}>
        <BackArrow onPress={() => route.close(true)} style={s.back}>
          <UnreadNumberWidget count={useBadges(OTHERS)} />
        </BackArrow>
        <Txt size={18} weight={600} color={colors.ink} lines={1} style={s.name}>
          {user.nick}
        </Txt>
        <Progress uid={user.id} />
        <Tap guard role="button" aria-label="举报" onPress={() => void report()} style={s.report}>
          <Icon name="warning-circle-fill" size={22} color={colors.faint} />
        </Tap>
      </View>
    </View>
  );
}

/**
 * Kept outside the component so that `useBadges` gets the same array at each drawing.
 */
const OTHERS = ['match'] as const;

function Progress({ uid }: { uid: number }) {
  // An unlocked user has left the match list, and `getProcNumById` then gives 100. It is 0 for
  // somebody unknown or without a controller.
  const procNum = useController(MatchController)?.getProcNumById(uid) ?? 0;
  // The value is used directly as a width in percent: 40 fills 38.4 of the track's 96. `hitSlop`
  // widens the tappable height from 24 to 42.
  return (
    <Tap guard role="button" hitSlop={9} onPress={() => showMatchInfo(procNum)} style={s.progress}>
      <View style={s.track}>
        <Gradient colors={gradients.rose} style={[s.fill, { width: `${procNum}%` }]} />
        <Txt size={12} weight={600} color={colors.accent}>
          进度{procNum}%
        </Txt>
      </View>
      <Img src="images/match_icon.png" width={26} height={22} style={s.heart} />
    </Tap>
  );
}

/**
 * `zIndex` keeps the shadow above the chat that follows. The heart covers the first 14 of the
 * track, as it is 26 wide and the track begins at 12; the left padding moves the words away from
 * it.
 */
const s = sheet({
  head: { backgroundColor: colors.white, boxShadow: shadows.card, zIndex: 1 },
  row: { flexDirection: 'row', alignItems: 'center', height: 52 },
  back: { minWidth: 46, height: 46, paddingHorizontal: 8, flexDirection: 'row', alignItems: 'center' },
  name: { flex: 1, marginRight: 8 },
  progress: { height: 24, justifyContent: 'center' },
  track: {
    width: 96,
    height: 22,
    marginLeft: 12,
    paddingLeft: 10,
    borderRadius: 11,
    overflow: 'hidden',
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.blush,
  },
  fill: { position: 'absolute', left: 0, top: 0, bottom: 0 },
  heart: { position: 'absolute', left: 0, top: 1, backgroundColor: 'transparent' },
  report: { width: 46, height: 46, alignItems: 'center', justifyContent: 'center' },
});
