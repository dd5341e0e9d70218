import { collected, counter, marked, texts, unmarked } from './pref';

// Anonymous matching.

function collectedIds<K extends string>(key: K) {
  const [ids, add] = collected(texts(key));
  return [(...of: Parameters<typeof ids>) => ids(...of).map(Number), add] as const;
}

/** Each match as JSON text. */
export const [getMatchList, setMatchList] = texts('key_match_list_cache_{user}');
/** Partners with whom he was told of the match, and those who are no longer anonymous. */
export const [getMatchDialogUsers, setMatchDialogUserId] = collectedIds('key__match_dialog_cache_{user}');
export const [getMatchUnlockUsers, setMatchUnlockUserId] = collectedIds('key__match_unlock_cache_{user}');
/** Questions that he sent to the partner. */
export const [getSendQuestionIdsByUserId, setSendQuestionIdByUserId] = collectedIds(
  'key_send_match_question_cache_{user}_{of}',
);

/** Whether automatic matching found somebody today, and how often it ever did. */
export const [getUserIsMacthSuccessByTheDay, setUserMatchSuccessByTheDay] = marked('key_match_success_{user}_{date}');
export const [getNewUserMatchCount, setNewUserMatchCount] = counter('key_new_user_match_count_{user}');

export const [getMatchAnswerTips, setMatchAnswerTips] = unmarked('key_match_answer_tips_{user}', false);
export const [getMatchFunctionTips] = unmarked('key_match_function_tips_{user}', false);
