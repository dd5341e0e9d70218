import { registry } from '#/base/controller';
import { emiter } from '#/base/events';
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
import { isUnlocked, MatchController, SOUGHT } from './match_controller';
import { MatchJoinPoolManager } from './match_join_pool_manager';
import { showMatchBanner, showMatchDialog } from './match_success';
import { showMatchUnlocked } from './outcome_dialogs';

declare module '#/base/events' {
  interface AppEvents {
    /** The user was matched with him until now, and won't get to know him. */
    match_ended: number;
  }
}

class MatchResult extends record({ type: int(0), matchValue: int(0), questionId: int(0) }) {}

/** The server has found somebody for the user, or him for somebody. */
const FOUND = 1;
/** Somebody whom he was offered to has said yes. */
const ACCEPTED = 2;

/** What the server says of a search. Only who is in the pool is matched; a yes holds also for whoever has left it since. */
export async function handleMatchResult({ extra }: PrivateMessageCtrl) {
  const matches = registry.find(MatchController);
  const told = decodeExtraJson(extra);
  const { type, matchValue, questionId } = MatchResult.fromJson(told);
  const carried = UserInfo.fromJson(told.user);
  const user = (await UserCacheManager.instance.loadUserInfo(carried?.id, { forceUpdate: true })) ?? carried;
  if (!matches || matches.closed || !user?.id || (type !== ACCEPTED && !MatchJoinPoolManager.isJoinPool)) return;
  const isSought = matches.isMatching;
  await endAutoMatch();

  const take = (status: number) => {
    matches.stopMatch();
    matches.addUserInMatchList(user.id, status, matchValue);
  };
  /** Without asking the user: he has sought himself, or is talking to somebody. */
  const agree = async () => {
    if (!(await matches.comfirmMatch(user.id, questionId, 1))) return false;
    matches.countMatch();
    take(1);
    return true;
  };
  const openChat = (question = 0) => jumpUtil.jumpToImScreenPage(user, toMatch(question));
  const news = { user, matchValue };

  if (type === ACCEPTED) {
    matches.countMatch();
    take(SOUGHT);
    tell({ ...news, isInviter: isOnPage(MATCH_PAGE), openChat: () => openChat(questionId) });
  } else if (type === FOUND && isSought) {
    if (await agree()) tell({ ...news, isInviter: true, openChat });
  } else if (type === FOUND && isTalking()) {
    await agree();
  } else if (type === FOUND) {
    const accept = async () => {
      const isMatched = await matches.comfirmMatch(user.id, questionId);
      if (isMatched) take(1);
      return isMatched;
    };
    tell({ ...news, isInviter: false, accept, refuse: () => matches.matchRefuse(user.id), openChat });
  }
}

const MATCH_PAGE = '/match_page';
const toMatch = (questionId: number) => ({ fromPage: 'match', isMatch: true, questionId });
const isTalking = () => isOnPage('/match_im_screen', '/im_screen');

/** Users in a chat or a room aren't told. */
function tell(news: MatchNews) {
  if (isTalking()) return;
  if (isOnPage(MATCH_PAGE)) return showMatchDialog(news);
  if (RoomAgent.getLatestJoinRoom()) return;
  showMatchBanner(news);
}

/** The app itself has looked for somebody: one is enough for today. */
async function endAutoMatch() {
  if (!MatchJoinPoolManager.isAutoMatching) return;
  setUserMatchSuccessByTheDay();
  setNewUserMatchCount();
  MatchJoinPoolManager.stopAutoMatch();
  await MatchJoinPoolManager.popPool();
}

class Left extends record({ uid: int(0) }) {}

/**
 * The other has ended the match, and with it what the two have said. Whoever hears of it late may know him by then, and
 * those who know each other keep their words, whatever the other's app says.
 */
export async function handleDeleteRcMessage({ extra, sentTime }: PrivateMessageCtrl, isLate: boolean) {
  const { uid } = Left.fromJson(decodeExtraJson(extra));
  const conversation = await imClient.getConversation(1, String(uid));
  if (registry.find(MatchController)?.forget(uid)) emiter.emit('match_ended', uid);
  if (isUnlocked(uid) || (isLate && conversation && conversation.sentTime > sentTime)) return;
  registry.find(MessageController)?.handleRemoveConversationFromList(keyOf(1, uid));
  if (conversation) await clearConversation(conversation);
}

class MatchProgress extends record({ procNum: int(0), changeUid: int(0) }) {}

/** The two have said more to each other. */
export async function handleMatchProcNumChange({ extra }: PrivateMessageCtrl) {
  const matches = registry.find(MatchController);
  const { procNum, changeUid: uid } = MatchProgress.fromJson(decodeExtraJson(extra));
  if (!matches || !uid) return;
  matches.updateUserProcNum(uid, procNum);
  if (procNum !== 100) return;
  matches.unlock(uid);
  void matches.renewMatchCount(); // there is one more for it
  const isWatching = () => isOnPage(MATCH_PAGE, '/match_im_screen');
  const user = isWatching() ? await UserCacheManager.instance.loadUserInfo(uid) : undefined;
  if (user && isWatching()) showMatchUnlocked(user);
}
