import { announce } from '#/api/request';
import { handleConversationNotificationBlocked } from '#/features/chat/muted_conversations';
import { keyOf } from '#/features/chat/shown_conversations';
import { openSocialPage } from '#/features/conversations/social_pages';
import { Dadavav } from '#/model/dadavav';
import type { Group } from '#/model/group';
import { imClient } from '#/platform/im/im_client';
import { setNewMemberCountTime } from '#/utils/prefs/social';

/** Whether the club's messages come without notifications. Undefined if the message service doesn't answer. */
export async function isClubMuted({ gid }: Group): Promise<boolean | undefined> {
  const { code, status } = await imClient.getNotificationStatus(3, String(gid));
  return code ? undefined : status === 0;
}

/** Gives the new state, or undefined if it couldn't be changed. */
export async function muteClub({ gid }: Group, isMuted: boolean): Promise<boolean | undefined> {
  const { code, status } = await imClient.setNotificationStatus(3, String(gid), isMuted);
  if (code) return;
  handleConversationNotificationBlocked(keyOf(3, gid ?? 0), status === 0);
  return status === 0;
}

/** Opens the applications. From then on only later ones are counted as new. */
export function openApplications(club: Group, newMemberCount: number) {
  if (newMemberCount > 0) {
    setNewMemberCountTime(Dadavav.instance.getServerTimestampInSeconds());
    announce('cancel_new_member_count');
  }
  openSocialPage('/blind_date_bar/member_manager', { group: club });
}
