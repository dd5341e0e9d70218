import { collected, counter, marked, texts, unmarked } from './pref';

// Anonymous matching.

function collectedIds<K extends string>(key: K) {
  const [ids, add] = collected(texts(key));
  return [(...of: Parameters<typeof ids>) => ids(...of).map(Number), add] as const;
}

/** Each match as JSON text. */
export const [getMatchList, setMatchList] = texts('key_match_list_cache_{user}');
/** Matches whose chat has shown its first prompt, and matches that are unlocked. */
export const [getMatchDialogUsers, setMatchDialogUserId] = collectedIds('key__match_dialog_cache_{user}');
export const [getMatchUnlockUsers, setMatchUnlockUserId] = collectedIds('key__match_unlock_cache_{user}');
/** Questions that were sent to a match. */
export const [getSendQuestionIdsByUserId, setSendQuestionIdByUserId] = collectedIds(
  'key_send_match_question_cache_{user}_{of}',
);

/** Whether automatic matching has found a partner today, and how often in all. */
export const [getUserIsMacthSuccessByTheDay, setUserMatchSuccessByTheDay] = marked('key_match_success_{user}_{date}');
export const [getNewUserMatchCount, setNewUserMatchCount] = counter('key_new_user_match_count_{user}');

export const [getMatchAnswerTips, setMatchAnswerTips] = unmarked('key_match_answer_tips_{user}', { stored: false });
export const [getMatchFunctionTips] = unmarked('key_match_function_tips_{user}', { stored: false });
