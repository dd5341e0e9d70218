/*
 * Draws the button at the foot of a club's page and chooses its words and action by the user's
 * `joinFlag`. A stranger applies, or accepts at once if a host has invited him, and a member goes
 * to the chat. The shared act, `accepting` or `applying`, redraws the bar and is handed to the
 * button with the club's number.
 */
import { maidianApi } from '#/api/maidian';
import { toastFailure } from '#/api/request';
import { useRedraw } from '#/base/controller';
import { here, nav, useRoute } from '#/base/navigation';
import { JhButton } from '#/components/jh_button';
import { PageFoot } from '#/components/page_foot';
import { openSocialPage } from '#/features/conversations/social_pages';
import { type Group, JoinFlag } from '#/model/group';
import { acceptInvitation, accepting, applying, applyTo } from './membership';
import { myClub } from './my_club';

interface JoinBarProps {
  club: Group;
  fromPage: string;
  /** The host who has invited the user, who then needn't apply. */
  inviter?: number;
}

/**
 * A flag without words here gives no bar at all.
 */
const WORDS: Record<number, string | undefined> = {
  [JoinFlag.stranger]: '申请加入',
  [JoinFlag.member]: '发消息',
  [JoinFlag.applicant]: '已申请',
};
const CHAT = '/corner_screen';

/** At the foot of the page about a club: applies, or opens the chat. */
export function JoinBar({ club, fromPage, inviter }: JoinBarProps) {
  const route = useRoute();
  const act = inviter ? accepting : applying;
  useRedraw(act);
  const words = WORDS[club.joinFlag];
  if (!words) return null;

  const talk = () => {
    // If the chat already lies below, closing this page reveals it, where opening it would stack a
    // second one.
    if (isOverItsChat(club, fromPage)) route.close();
    else openSocialPage(CHAT, { target_group: club, from_page: '' });
    maidianApi.upload('blindhome_click_send', 'click');
  };
  const join = async () => {
    if (!inviter) return apply(club, fromPage);
    // Taken before the wait, so that a user who has moved on meanwhile isn't pulled into the chat.
    const isHere = here();
    if (!(await acceptInvitation(club, inviter)) || !isHere()) return;
    openSocialPage(CHAT, { target_group: club });
    // This page goes only after the chat has opened above it.
    nav.remove(route);
  };
  // An applicant finds no entry here, so his button shows its words but has no action.
  const press = { [JoinFlag.stranger]: join, [JoinFlag.member]: talk }[club.joinFlag];
  return (
    <PageFoot>
      <JhButton guard text={words} width={260} act={act} to={club.gid} onPressed={press} />
    </PageFoot>
  );
}

/** Over a room both pages are sheets, and `fromPage` doesn't tell which page has opened this one. */
const isOverItsChat = ({ gid }: Group, fromPage: string) =>
  fromPage === 'corner_screen' || (fromPage === 'LiveRoom' && myClub.currentImScreenGroup?.gid === gid);

async function apply(club: Group, fromPage: string) {
  maidianApi.upload('blindgroup_applypop_show', 'click');
  const answer = await applyTo(club);
  // Without an answer there is neither a result to report nor a failure to show.
  if (!answer) return;
  const { errorCode: result, errorMsg: result_msg } = answer;
  if (result === 0) {
    const enter = fromPage === 'corner_screen' ? 'news' : 'all';
    const joined = { joined_from: 'homepage', gid: String(club.gid), enter };
    maidianApi.upload('join_blindgroup_successful', 'action', joined);
  } else toastFailure(answer);
  // Sent for refusals as well as successes, with the server's code and message.
  maidianApi.upload('bar_list_click_join', 'click', { result, result_msg, position: 'page' });
}
