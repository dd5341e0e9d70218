/*
 * Decides whether a conversation appears in the list. `checkVisible` puts a ban before everything
 * else, then tries the reasons one after another until one holds. The partner's user data is
 * loaded for the last reason, so it isn't needed when an earlier one has already decided.
 */
import { UserRelationshipManager } from '#/api/user_relationship_manager';
import { UserBannedCacheManager } from '#/control/user/user_banned_cache_manager';
import { UserCacheManager } from '#/control/user/user_cache_manager';
import { isAnonymous, isUnlocked } from '#/features/match/match_controller';
import { Dadavav, isMe } from '#/model/dadavav';
import type { UserInfo } from '#/model/user';
import type { ImConversation } from '#/platform/im/types';
import {
  checkConversationInLocalVisibleCache,
  checkConversationInLocalVisibleRecord,
  clearConversationVisibleLocalRecord,
  setConversationVisibleInLocal,
} from './shown_conversations';

type Reason = (conversation: ImConversation) => boolean | Promise<boolean>;

/** Reasons to show a conversation in the list. One is enough, and the result is stored. */
const reasons: Reason[] = [wasShown, isOfficialOrOwnCard, isWithMatch, isWithMemberOrContact];

export async function checkVisible(conversation: ImConversation): Promise<boolean> {
  const { conversationType: type, targetId } = conversation;
  // A `targetId` that isn't a number becomes `NaN` and then 0, so the ban check gets a number in
  // any case. The stored mark of a banned user is cleared too, as `wasShown` would otherwise hold
  // again once the ban ends.
  if (await UserBannedCacheManager.instance.isUserBanned(Number(targetId) || 0)) {
    await clearConversationVisibleLocalRecord(type, targetId);
    return false;
  }
  for (const isReason of reasons) {
    if (!(await isReason(conversation))) continue;
    // For other types nothing is stored here, so their reasons are weighed again at the next
    // check.
    if (type === 1) await setConversationVisibleInLocal(targetId);
    return true;
  }
  return false;
}

async function wasShown(conversation: ImConversation) {
  const { conversationType: type, targetId } = conversation;
  return (
    (await checkConversationInLocalVisibleCache(type, targetId)) || checkConversationInLocalVisibleRecord(conversation)
  );
}

/** Conversations with the official account, and those where the user has sent a card or a gift. */
function isOfficialOrOwnCard({ conversationType, objectName, senderUserId }: ImConversation) {
  if (conversationType === 6) return true;
  // The sender is compared as well, because a card from the other side is no reason. Without a
  // logged-in user the comparison is with the text "undefined", which equals no numeric id.
  return objectName === 'QV:PrivateCtrlMsgPC' && senderUserId === String(Dadavav.instance.currentLogonUser?.id);
}

/** Conversations with a match. */
function isWithMatch({ conversationType, targetId }: ImConversation) {
  return conversationType === 1 && (isAnonymous(Number(targetId)) || isUnlocked(Number(targetId)));
}

/** Conversations with members, matchmakers, people whom the user has recommended, and people whom the user likes. */
async function isWithMemberOrContact(conversation: ImConversation) {
  const user = await partnerOf(conversation);
  if (!user) return false;
  const { vip, svip } = user.vipInfo ?? {};
  const isMember = vip?.status === 1 || svip?.status === 1;
  if (isMember || user.role === 1 || isMe(user.recommendUid)) return true;
  // Asked last, when the loaded user data gives no reason by itself.
  return UserRelationshipManager.instance.checkLikedTargetUser(user.id);
}

export const partnerOf = ({ targetId }: ImConversation): Promise<UserInfo | undefined> =>
  UserCacheManager.instance.loadUserInfo(Number(targetId), { isOnline: 1, source: 'im_private_conversation' });
