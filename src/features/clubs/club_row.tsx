/*
 * Draws a club as a row in a list, with an optional button for applying to it. The row has two tap
 * areas, the portrait and the text beside it, and both go through one function that opens a page
 * and reports the tap. The button works apart from them: it sends the application and then shows
 * either success or the refusal. Its label follows the club's applyStatus, and it redraws with the
 * state shared through applying.
 */
import { View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { useRedraw } from '#/base/controller';
import { Logger } from '#/base/logger';
import { here } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors, tags } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { JhButton } from '#/components/jh_button';
import { openSocialPage } from '#/features/conversations/social_pages';
import { type Group, JoinFlag } from '#/model/group';
import { showToastWidget } from '#/utils/toast/toast_util';
import { BarTagWidget } from './club_labels';
import { applying, applyTo, tellClubRefusal } from './membership';

interface RowProps {
  club: Group;
  /** The user's own clubs open their chat, others the page about them. */
  listKind: 'my_group' | 'recommend_group';
  /** Where the row stands, as statistics and the pages behind it know it: "all", "attention". */
  fromPage: string;
  /** In the tab of the friends page: "friend_group". */
  fromContact?: string;
  /**
   * Even when set, members don't see the button.
   */
  showJoinBtn?: boolean;
  /** Does something else than open the club. */
  itemCallback?: () => void;
}

/** A club in a list. */
export function BlindDateBarItem({ club, listKind, fromPage, fromContact, showJoinBtn, itemCallback }: RowProps) {
  // The portrait leads to the page about the club in every list. The text leads there too, except
  // in the user's own list, where it opens the chat.
  const open = (page: '/corner_screen' | '/corner/index') => {
    // A callback replaces the whole action: no page opens, and the reports and the log line below
    // are skipped too.
    if (itemCallback) return itemCallback();
    const gid = String(club.gid ?? 0);
    openSocialPage(page, { target_group: club, from_page: fromPage });
    // The two reports are independent. A row with fromPage "all" and fromContact "friend_group"
    // sends both.
    if (fromPage === 'all') maidianApi.upload('blindgroup_all_click', 'click', { gid });
    if (fromContact === 'friend_group') maidianApi.upload('group_show_introduce', 'click', { enter: fromContact });
    Logger.info(`handle jump to corner screen page, group id: ${gid}, join flag: ${club.joinFlag}`);
  };
  // Under "attention" the row's second line shows relationDesc, in other lists the club's own
  // description.
  const { gname, owner, groupDesc, relationDesc } = club;
  return (
    <View style={s.row}>
      <Tap guard role="button" aria-label="相亲吧资料" onPress={() => open('/corner/index')}>
        <Img src={club.showPortrait} width={70} height={70} radius={35} placeholder="images/avatar_default.png" />
        {club.isOld === 1 && (
          <View style={s.old}>
            <Txt size={10} weight={500} color={tags.man.ink}>
              元老
            </Txt>
          </View>
        )}
      </Tap>
      <Tap
        guard
        role="button"
        onPress={() => open(listKind === 'my_group' ? '/corner_screen' : '/corner/index')}
        style={s.about}
      >
        <Txt size={16} weight={600} color={colors.ink} lines={1}>
          {gname && owner ? `${owner.nick}的相亲吧` : gname}
        </Txt>
        {club.label.length > 0 && <BarTagWidget labelList={club.label} />}
        <View style={s.line}>
          <Txt size={14} color={colors.faint} lines={1} style={s.words}>
            {fromPage === 'attention' ? relationDesc : groupDesc}
          </Txt>
          {club.newMark === 1 && <Img src="images/contact_new_add_person.png" width={16} height={16} />}
        </View>
      </Tap>
      {showJoinBtn && club.joinFlag !== JoinFlag.member && <JoinButton club={club} />}
    </View>
  );
}

/** Can be tapped again after an application: the server's answer then says how the application stands. */
function JoinButton({ club }: { club: Group }) {
  // Applications under way are kept outside this component, so the button has to subscribe in
  // order to redraw when they change.
  useRedraw(applying);
  const apply = async () => {
    // Taken before the request, because the user may have moved to another page by the time the
    // answer arrives. The refusal is handed this check along with the answer.
    const isHere = here();
    const answer = await applyTo(club);
    // Without an answer there is nothing to tell: no toast and no report. A refusal likewise ends
    // before the success toast and the report.
    if (!answer) return;
    if (answer.errorCode !== 0) return tellClubRefusal(answer, isHere);
    showToastWidget('申请成功');
    const { errorCode: result, errorMsg: result_msg } = answer;
    maidianApi.upload('bar_list_click_join', 'click', { result, result_msg, position: 'list' });
  };
  // Shared by both forms of the button, so one that says "已申请" still sends an application when
  // tapped. The const assertion keeps "small" a literal type; otherwise it would widen to string.
  const button = { guard: true, width: 64, size: 'small', onPressed: apply, act: applying, to: club.gid } as const;
  // Just status 0 offers to join; any other value reads as already applied.
  if (club.applyStatus === 0) return <JhButton {...button} text="加入" kind="soft" />;
  return <JhButton {...button} text="已申请" kind="quiet" />;
}

/**
 * The text area is as high as the row, so taps above and below the words count as well. The "元老"
 * badge is taken out of the layout and hangs 2 below the portrait's lower edge, so rows with and
 * without it line up.
 */
const s = sheet({
  row: { flexDirection: 'row', alignItems: 'center', height: 102, paddingHorizontal: 16, gap: 12 },
  about: { flex: 1, height: 102, justifyContent: 'center', gap: 6 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  words: { flexShrink: 1 },
  old: {
    position: 'absolute',
    bottom: -2,
    alignSelf: 'center',
    paddingHorizontal: 7,
    height: 16,
    borderRadius: 8,
    borderWidth: 1,
    borderColor: colors.white,
    justifyContent: 'center',
    backgroundColor: tags.man.ground,
  },
});
