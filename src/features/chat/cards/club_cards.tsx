/*
 * Draws two chat cards about clubs: an invitation into one, and the greeting of somebody who has
 * just joined. The invitation takes one of three shapes, depending on who sent it and on
 * `hostInvited`: a plain notice, a card that opens the club as a whole, or a card with a separate
 * button for consent. The greeting is tied to the club of the open chat. Welcoming the newcomer
 * stores a key, which keeps the button done from then on, and sends an ordinary text message to
 * the group.
 */
import { useState } from 'react';
import { maidianApi } from '#/api/maidian';
import { useRedraw } from '#/base/controller';
import { here } from '#/base/navigation';
import { jumpUtil } from '#/components/open_person';
import { acceptInvitation, accepting } from '#/features/clubs/membership';
import { openSocialPage } from '#/features/conversations/social_pages';
import { Gender } from '#/model/gender';
import type { Group } from '#/model/group';
import { getClickJoinCornerUsers, setClickJoinCornerUser } from '#/utils/prefs/social';
import { showToastWidget } from '#/utils/toast/toast_util';
import type { ImMessageGroupShared, ImMessageJoinCorner } from '../messages';
import type { RowProps } from '../rows';
import { sendGroupChatTextMessage } from '../send';
import { TipCapsule } from '../tip_rows';
import { Card, CardAbout, CardButton, CardButtons, CardEnd } from './card';

/** The host who has sent such an invitation sees a notice instead of a card. */
export const isNoticeOnly = ({ row, isMine }: RowProps<ImMessageGroupShared>) => isMine && row.hostInvited;

/** An invitation into a club. */
export function ImShareGroup(of: RowProps<ImMessageGroupShared>) {
  const { row, isMine } = of;
  const { sender, targetGroup: club, hostInvited } = row;
  // Stands above the early return for the notice, since React needs the same hooks in the same
  // order on each render. The consent button takes the same `accepting` as its `act`, under the
  // club's `gid`.
  useRedraw(accepting);
  const title = `我邀请你加入${club.title}`;
  if (isNoticeOnly(of)) return <TipCapsule>{title}</TipCapsule>;

  const openClub = () => {
    const about = { host_invited: hostInvited, invited_id: sender.id, from_page: 'invited' };
    openSocialPage('/corner/index', { target_group: club, ...about });
  };
  const agree = async () => {
    if (club.joinFlag === 1) return showToastWidget('已经加入该吧');
    // Taken before the request, so that a reader who has moved on in the meantime isn't pulled
    // into the club's screen when the answer arrives.
    const isHere = here();
    if ((await acceptInvitation(club, sender.id)) && isHere()) openSocialPage('/corner_screen', { target_group: club });
  };
  const about = <CardAbout title={title} words={descriptionOf(club)} picture={club.showPortrait} />;
  // The sender's own invitation with `hostInvited` has already returned as a notice, so `isMine`
  // here means a share without it.
  if (isMine || !hostInvited)
    return (
      <Card isMine={isMine} onPress={openClub}>
        {about}
        <CardEnd text={isMine ? '查看' : '立即加入'} />
      </Card>
    );
  return (
    <Card isMine={isMine}>
      {about}
      <CardButtons>
        <CardButton text="查看" onPress={openClub} />
        <CardButton isMain text="同意" isDone={club.joinFlag === 1} act={accepting} to={club.gid} onPress={agree} />
      </CardButtons>
    </Card>
  );
}

/**
 * Status 1 holds the description back even if there is one; in other cases an empty description
 * falls through to the stock sentence, too.
 */
const descriptionOf = ({ groupDesc, groupDescAuditStatus }: Group) =>
  (groupDescAuditStatus !== 1 && groupDesc) || '我正在这个相亲吧畅聊，你也来参与吧！';

const WELCOMES = ['欢迎加入我们相亲吧', '欢迎新朋友', '热烈欢迎，来和大家打个招呼吧'];

/** Introduces a new member to the club. Each member can send one welcome. */
export function ImJoinCornerCard({ row: { sender: user, cornerId }, chat, isMine }: RowProps<ImMessageJoinCorner>) {
  const club = chat.about.group;
  // User 7 in club 12 gives `12_7`, so the same person can be welcomed again in another club.
  const key = `${cornerId}_${user.id}`;
  const [isWelcomed, setWelcomed] = useState(() => getClickJoinCornerUsers().includes(key));
  if (club?.gid !== cornerId) return null;
  const about = (
    <CardAbout title={`大家好，我是${user.nick}`} words={`很高兴加入${club.title}`} picture={user.portrait} />
  );
  if (isMine) return <Card isMine>{about}</Card>;

  const openProfile = () => {
    maidianApi.upload('bar_new_user_welcome_card_profile_click', 'click');
    void jumpUtil.jumpToUserDataPage(user);
  };
  const welcome = () => {
    if (isWelcomed) return;
    setClickJoinCornerUser(key);
    setWelcomed(true);
    maidianApi.upload('bar_new_user_welcome_card_welcome_click', 'click');
    // `Math.random()` stays below 1, so the index stays within the list: 0.7 * 3 is 2.1, which
    // gives index 2, the last one.
    const words = WELCOMES[Math.floor(Math.random() * WELCOMES.length)];
    void sendGroupChatTextMessage(`@${user.nick} ${words}`, club);
  };
  return (
    <Card isMine={false}>
      {about}
      <CardButtons>
        <CardButton text="查看主页" onPress={openProfile} />
        <CardButton
          isMain
          text={`欢迎${user.gender === Gender.male ? '他' : '她'}`}
          isDone={isWelcomed}
          onPress={welcome}
        />
      </CardButtons>
    </Card>
  );
}
