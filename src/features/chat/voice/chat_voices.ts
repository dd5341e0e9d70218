import { emiter } from '#/base/events';
import { here } from '#/base/navigation';
import { Act } from '#/control/act';
import { UserConfigManager } from '#/control/config/user_config_manager';
import { UnlockWay } from '#/control/message/reply_cache';
import { PendingSendVoiceMsgEntity } from '#/db/entities';
import { DbUtil } from '#/db/morva_database';
import { withPhone } from '#/features/login/not_bind_wechat_controller';
import { Dadavav } from '#/model/dadavav';
import { SentStatus } from '#/platform/im/types';
import { userId } from '#/utils/prefs/pref';
import { ChatFeature } from '../chat_feature';
import { localMessage } from '../compose';
import { Deliveries } from '../deliveries';
import { neededFor, offerWay } from '../limited_media';
import { ImMessagePendingToSendVoice, type ImMessageRow, type ImMessageVoice } from '../messages';
import { ChatRelation } from '../relation/chat_relation';
import { voiceMsgEntityOf } from './kept_voices';
import { VoiceMsgUploadManager } from './voice_msg_upload_manager';

/** The voice messages of a chat: sends them, and plays the next one after another. */
export class ChatVoices extends ChatFeature {
  /** Whether the configuration allows voice messages in this kind of chat. */
  get isOn(): boolean {
    const { privateVoiceMsgEnable, groupVoiceMsgEnable } = UserConfigManager.instance.userConfigModel?.msgconfig ?? {};
    const { group, kind } = this.chat.about;
    return kind !== 'match' && (group ? groupVoiceMsgEnable : privateVoiceMsgEnable) === 1;
  }

  /** The recorder is shown instead of the text field. A half chat shows it only to users who may send voice messages. */
  get isInUse(): boolean {
    const { composer, about } = this.chat;
    const isAllowed = about.kind !== 'half' || this.#needed === UnlockWay.none;
    return this.isOn && composer.inputType === 'voice' && isAllowed;
  }

  /** What the user must do before sending voice messages. */
  get #needed() {
    return neededFor('sendVoiceMsg', this.chat);
  }

  readonly switchInput = () => {
    if (this.isInUse) void this.chat.composer.switchInput(false);
    else withPhone('chat', () => this.#switchingToVoice.run());
  };
  readonly #switchingToVoice = this.own(new Act(() => this.#switchToVoice()));

  async #switchToVoice() {
    const { chat } = this;
    const isHere = here();
    await chat.part(ChatRelation)?.known;
    if (!isHere()) return;
    if (this.#needed === UnlockWay.none) await chat.composer.switchInput(true);
    else offerWay('sendVoiceMsg', this.#needed, chat);
  }

  /** Shows the recordings that aren't sent yet, also from before a restart. */
  override async onOpened() {
    const { conversationType, targetId, messages } = this.chat;
    const { pendingSendVoiceMsgDao: waiting } = await DbUtil.database;
    const me = userId() ?? 0;
    const left = await waiting.findPendingSendVoiceMsgs(me, conversationType, Number(targetId));
    if (this.closed) return;
    const said = messages.rows.flatMap((row) => (row.type === 'voice' && row.sender.id === me ? row.md5 : []));
    for (const recorded of left) {
      if (recorded.md5 && said.includes(recorded.md5)) await waiting.deletePendingToSendVoiceMsg(recorded);
      else this.#put(recorded);
    }
  }

  /** Stores a recording until it is sent, and shows it in the chat. */
  async say(localPath: string, duration: number, md5: string) {
    const { conversationType, targetId, about, messageToken } = this.chat;
    const recorded = new PendingSendVoiceMsgEntity({
      conType: conversationType,
      userId: userId(),
      targetId: Number(targetId),
      localPath,
      duration,
      recordTimestamp: Dadavav.instance.getServerTimestampInMilliseconds(),
      uploadFailedTimes: 0,
      md5,
      mdToken: about.group ? '' : messageToken,
    });
    const { pendingSendVoiceMsgDao: waiting } = await DbUtil.database;
    recorded.id = await waiting.insertPendingToSendVoiceMsg(recorded);
    this.#put(recorded);
  }

  /** Its row, `ImVoiceMsgUploader`, starts the upload when it appears. */
  #put(pendingEntity: PendingSendVoiceMsgEntity) {
    const sender = Dadavav.instance.currentLogonUser;
    const deliveries = this.chat.part(Deliveries);
    if (!sender || !deliveries) return;
    const rcMsg = localMessage(this.chat, '', SentStatus.Failed);
    rcMsg.sentTime = pendingEntity.recordTimestamp ?? rcMsg.sentTime;
    const waiting = new ImMessagePendingToSendVoice({ sender, rcMsg, pendingEntity });
    deliveries.put(`voice ${pendingEntity.id}`, waiting, () =>
      VoiceMsgUploadManager.startUploadVoiceMsgAudio(pendingEntity),
    );
  }

  override onSent(message: ImMessageRow) {
    if (message.type !== 'voice') return;
    const { md5, duration } = message; // no MD5 if the server has converted the file
    const isIt = (recorded?: PendingSendVoiceMsgEntity) =>
      md5 ? recorded?.md5 === md5 : recorded?.duration === duration;
    this.chat.part(Deliveries)?.arrived((row) => row.type === 'pendingToSendVoice' && isIt(row.pendingEntity));
  }

  /** The next newer one that wasn't heard yet. */
  async playNext(heard: ImMessageVoice) {
    const { rows } = this.chat.messages;
    for (const row of rows.slice(0, Math.max(0, rows.indexOf(heard))).reverse()) {
      if (row.type !== 'voice' || (await voiceMsgEntityOf(row))?.playStatus !== 0) continue;
      if (!this.closed) emiter.emit('voice-msg-auto-play-start', row);
      return;
    }
  }
}
