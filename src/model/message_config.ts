import { every, extend, int, nested, record, text } from '#/base/record';

const phrases = every(text(''));

/** Phrases that a tap sends, by who sends them. */
class ChatMessagePrivateModel extends record({ female: phrases, male: phrases }) {}

/** Those of live rooms and clubs, where a matchmaker has her own. */
class ChatMessageLiveModel extends extend(ChatMessagePrivateModel, { matcher: phrases }) {}

/** Where a list is missing or empty, the app has phrases of its own. */
class ChatMessageModel extends record({
  group: nested(() => ChatMessageLiveModel),
  live: nested(() => ChatMessageLiveModel),
  private: nested(() => ChatMessagePrivateModel),
}) {}

export class MessageConfigModel extends record({
  singleFemaleimTimes: int(0),
  singleImTimes: int(0),
  /** Only 1 allows voice messages, here in private chats and below in clubs. */
  privateVoiceMsgEnable: int(0),
  groupVoiceMsgEnable: int(0),
  femaleSendPictureLevel: int(0),
  chatMsg: nested(() => ChatMessageModel),
}) {}
