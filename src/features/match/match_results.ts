import { registry } from '#/base/controller';
import { int, record } from '#/base/record';
import { jumpUtil } from '#/components/open_person';
import type { PrivateMessageCtrl } from '#/control/message/messages';
import { UserCacheManager } from '#/control/user/user_cache_manager';
import { keyOf } from '#/features/chat/shown_conversations';
import { clearConversation } from '#/features/conversations/clear_conversation';
import { MessageController } from '#/features/conversations/message_controller';
import { RoomAgent } from '#/features/room/room_agent';
import { decodeExtraJson } from '#/model/extra_json';
import { UserInfo } from '#/model/user';
import { imClient } from '#/platform/im/im_client';
import { isOnPage } from '#/utils/from_page_manager';
import { setNewUserMatchCount, setUserMatchSuccessByTheDay } from '#/utils/prefs/match';
import type { MatchNews } from './match_answer';
import { MATCHED, MatchController, SOUGHT } from './match_controller';
import { MatchJoinPoolManager } from './match_join_pool_manager';
import { showMatchBanner, showMatchDialog } from './match_success';
import { showMatchUnlocked } from './outcome_dialogs';

class MatchResult extends record({ type: int(0), matchValue: int(0), questionId: int(0) }) {}

/** The server has found a match, for the user's own search or for the other user's. */
const FOUND = 1;
/** The other has accepted the match. */
const ACCEPTED = 2;

/** The result of a search. Ignored while the user isn't in the pool. */
export async function handleMatchResult({ extra }: PrivateMessageCtrl) {
  const matches = registry.find(MatchController);
  const told = decodeExtraJson(extra);
  const { type, matchValue, questionId } = MatchResult.fromJson(told);
  const carried = UserInfo.fromJson(told.user);
  const user = (await UserCacheManager.instance.loadUserInfo(carried?.id, { forceUpdate: true })) ?? carried;
  if (!matches || !user?.id || !MatchJoinPoolManager.isJoinPool) return;
  const hasSearched = matches.isMatching;
  await endAutoMatch();

  const addMatch = (status: number) => {
    matches.stopMatch();
    matches.addUserInMatchList(user.id, status, matchValue);
  };
  const news = { user, matchValue, isInviter: hasSearched, openChat: () => openChat(user) };
  if (type === ACCEPTED) {
    matches.countMatch();
    addMatch(SOUGHT);
    // The statistics count only those as own searches that end on the match page.
    tell({ ...news, isInviter: isOnPage(MATCH_PAGE), openChat: () => openChat(user, questionId) });
  } else if (type === FOUND && (hasSearched || isTalking())) {
    // Accepted without asking: the user has searched for it, or isn't to be disturbed in a chat.
    if (!(await matches.comfirmMatch(user.id, questionId, { isSystem: true }))) return;
    matches.countMatch();
    addMatch(MATCHED);
    tell(news);
  } else if (type === FOUND) {
    const accept = async () => {
      const isMatched = await matches.comfirmMatch(user.id, questionId);
      if (isMatched) addMatch(MATCHED);
      return isMatched;
    };
    tell({ ...news, accept });
  }
}

const MATCH_PAGE = '/match_page';
const openChat = (user: UserInfo, questionId = 0) =>
  jumpUtil.jumpToImScreenPage(user, { fromPage: 'match', isMatch: true, questionId });
const isTalking = () => isOnPage('/match_im_screen', '/im_screen');

/** Users in a chat or a room aren't disturbed. */
function tell(news: MatchNews) {
  if (isTalking()) return;
  if (isOnPage(MATCH_PAGE)) return showMatchDialog(news);
  if (RoomAgent.getLatestJoinRoom()) return;
  showMatchBanner(news);
}

/** The app's automatic search finds one match a day. */
async function endAutoMatch() {
  if (!MatchJoinPoolManager.isAutoMatching) return;
  setUserMatchSuccessByTheDay();
  setNewUserMatchCount();
  MatchJoinPoolManager.stopAutoMatch();
  await MatchJoinPoolManager.popPool();
}

class Left extends record({ uid: int(0) }) {}

/** The other has ended the match: its conversation is deleted. */
export async function handleDeleteRcMessage({ extra }: PrivateMessageCtrl) {
  const { uid } = Left.fromJson(decodeExtraJson(extra));
  registry.find(MatchController)?.forget(uid);
  registry.find(MessageController)?.handleRemoveConversationFromList(keyOf(1, uid));
  const conversation = await imClient.getConversation(1, String(uid));
  if (conversation) await clearConversation(conversation);
}

class MatchProgress extends record({ procNum: int(0), changeUid: int(0) }) {}

/** The progress of a match. At 100 the two have unlocked each other. */
export async function handleMatchProcNumChange({ extra }: PrivateMessageCtrl) {
  const matches = registry.find(MatchController);
  const { procNum, changeUid: uid } = MatchProgress.fromJson(decodeExtraJson(extra));
  if (!matches || !uid) return;
  matches.updateUserProcNum(uid, procNum);
  if (procNum !== 100) return;
  matches.unlock(uid);
  void matches.getMatchCount();
  const isWatching = () => isOnPage(MATCH_PAGE, '/match_im_screen');
  const user = isWatching() ? await UserCacheManager.instance.loadUserInfo(uid) : undefined;
  if (user && isWatching()) showMatchUnlocked(user);
}
