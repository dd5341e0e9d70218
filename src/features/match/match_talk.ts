/*
 * Extends a chat with the behaviour of a match, driven by the chat's lifecycle hooks. Opening
 * reports the visit and, shortly after, may propose first words; closing reports how long it
 * lasted. Sent and received messages call for the portrait offer, whose row is held in #tip, and
 * an update of the user's own data can take it away again. Loaded messages are searched for the
 * question that came with the match.
 */
import { maidianApi } from '#/api/maidian';
import { registry } from '#/base/controller';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { ChatFeature, type Saying } from '#/features/chat/chat_feature';
import { localMessage } from '#/features/chat/compose';
import { type ImMessageRow, ImMessageUploadAvatarTips } from '#/features/chat/messages';
import { Dadavav } from '#/model/dadavav';
import { SentStatus } from '#/platform/im/types';
import { getMatchDialogUsers, setMatchDialogUserId, setSendQuestionIdByUserId } from '#/utils/prefs/match';
import { showGreetings } from './greetings';
import { MatchController, SOUGHT } from './match_controller';
import { introducerUploadAvatar } from './portrait_rule';
import { showTasteQuestions } from './taste_questions';

/** What a match's chat adds: a first prompt, and a limit for users without a portrait, with the offer to upload one. */
export class MatchTalk extends ChatFeature {
  /**
   * Taken from the server's clock, in seconds, and used again in onClose for the duration.
   */
  readonly #since = Dadavav.instance.getServerTimestampInSeconds();
  /**
   * The offer while it is in the list. It doubles as the flag that keeps a second one from being
   * added.
   */
  #tip?: ImMessageRow;

  override onInit() {
    this.#track('enter', this.#since);
    this.after(200, () => this.#begin());
    // Passing whether a tip exists means that an update can remove the offer but never add one.
    this.listen('current_user_info.update', () => this.#askForPortrait(!!this.#tip));
  }

  override onClose() {
    const now = Dadavav.instance.getServerTimestampInSeconds();
    this.#track('back', now);
    this.#track('duration', now - this.#since);
  }

  /**
   * For enter and back the time is a timestamp, for duration a span: 1000 and 1060 give 60.
   */
  #track(what: string, time: number) {
    const [uid, to_uid] = [Dadavav.instance.currentLogonUser?.id, this.chat.user?.id].map(String);
    maidianApi.upload(`anonymous_private_chat_${what}`, 'visit', { uid, to_uid, time: String(time) });
  }

  /** Proposes first words, once per match. */
  #begin() {
    const uid = this.chat.user?.id;
    const match = registry.find(MatchController)?.matchOf(uid);
    if (!uid || match?.status !== SOUGHT || getMatchDialogUsers().includes(uid)) return;
    // Noted before the prompt shows, so a prompt that is dismissed unanswered also counts as the
    // one time.
    setMatchDialogUserId(uid);
    if (DorvZTConfigManager.instance.matchSayHiABTest) showGreetings(this.chat);
    else showTasteQuestions(this.chat);
  }

  /**
   * The scene data is written into the saying even if the answer is no. At the limit,
   * introducerUploadAvatar also shows the prompt.
   */
  override maySay(saying: Saying) {
    Object.assign(saying, { sceneType: 3, extra: { inno_msg_scene: 1 } });
    return !introducerUploadAvatar(this.chat);
  }

  override onOpened() {
    this.#noteQuestion();
  }
  /**
   * The question's card may sit further back than the first messages loaded, so each older batch
   * calls for another look.
   */
  override onOlder() {
    this.#noteQuestion();
  }

  /** The question that came with the match isn't proposed again. */
  #noteQuestion() {
    const { user, questionId } = this.chat.about;
    const isAsked = this.chat.messages.rows.some(
      (row) => row.type === 'tasteQuestionCard' && row.tasteQuestionCardModel?.id === questionId,
    );
    if (questionId && isAsked) setSendQuestionIdByUserId(user?.id, questionId);
  }

  override onReceived() {
    this.#askForPortrait(true);
  }
  override onSent({ type }: ImMessageRow) {
    if (type !== 'uploadAvatarTips') this.#askForPortrait(true);
  }

  /** Keeps the offer to upload a portrait below the newest message, until the user has one. */
  #askForPortrait(isDue: boolean) {
    const { messages, user, isOfficial } = this.chat;
    const me = Dadavav.instance.currentLogonUser;
    // A portrait in review ends the offer here, while introducerUploadAvatar still counts such a
    // user as faceless and keeps the limit.
    const isFaceless = me?.defaultPortrait === 1 && !me.isAvatarInReview && !isOfficial;
    if (isFaceless && isDue && !this.#tip && user) {
      // The largest safe integer is later than any real sent time, which is what keeps the row
      // last.
      const rcMsg = { ...localMessage(this.chat, '', SentStatus.Sent), sentTime: Number.MAX_SAFE_INTEGER };
      this.#tip = new ImMessageUploadAvatarTips({ sender: user, rcMsg });
      messages.put(this.#tip);
    } else if (!isFaceless && this.#tip) {
      messages.remove(this.#tip);
      this.#tip = undefined;
    }
  }
}
