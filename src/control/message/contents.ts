import { Logger } from '#/base/logger';
import { extend, type Field, field, given, int, isMap, type Json, ReadError, record, text } from '#/base/record';
import { decodeExtraJson } from '#/model/extra_json';
import { peopleOf, readPeople, TextMessage } from '#/platform/im/contents';
import type { ImContent } from '#/platform/im/types';
import { ctrlDigest } from './digests';

/** What the app's own kinds of messages have in common: each says something, which is a record of its own. */
class QvContent
  extends record({
    objectName: given(''),
    sendUserInfo: given<ImContent['sendUserInfo']>(),
    mentionedInfo: given<ImContent['mentionedInfo']>(),
  })
  implements ImContent
{
  getObjectName() {
    return this.objectName;
  }

  /** What it says travels as a text within the text. */
  encode(): string {
    return JSON.stringify({ body: JSON.stringify(this.toJson()), ...peopleOf(this) });
  }

  conversationDigest() {
    return '';
  }
}

/** Parameters, as the JSON text of an object. */
const extra: Field<string> = field(
  (value) => {
    if (isMap(value)) return JSON.stringify(value);
    if (typeof value === 'string') return value;
    throw ReadError.expected('a text', value);
  },
  '',
  (value) => value ?? '',
);

/** By the server's clock, in milliseconds. */
const sendTimestamp = int(-1);

/** Tells the app of its receiver to do something, or to show something: see `ctrl_types.ts`. */
export class CtrlContent extends extend(QvContent, {
  /** Position in the list of its kind. */
  ctrl: int(),
  /** Whom or what it concerns. */
  target: text(),
  extra,
  sendTimestamp,
}) {
  get extraMap(): Json {
    return decodeExtraJson(this.extra);
  }

  override conversationDigest() {
    return ctrlDigest(this);
  }
}

const ctrl = (objectName: string) => extend(CtrlContent, { objectName: given(objectName) });

// "P" is kept in the conversation, "PC" is counted as unread too, and what has neither leaves no trace.
export class QvRoomCtrlMessage extends ctrl('QV:RoomCtrlMsg') {}
export class QvPrivateCtrlMessage extends ctrl('QV:PrivateCtrlMsg') {}
export class QvPrivateCtrlMessagePersisted extends ctrl('QV:PrivateCtrlMsgP') {}
export class QvPrivateCtrlMessagePersistedCounted extends ctrl('QV:PrivateCtrlMsgPC') {}
export class QvSystemCtrlMessage extends ctrl('QV:SystemCtrlMsg') {}
export class QvGroupCtrlMessage extends ctrl('QV:GroupCtrlMsg') {}
export class QvGroupCtrlMessagePersisted extends ctrl('QV:GroupCtrlMsgPersisted') {}
export class QvGroupCtrlMessagePersistedCounted extends ctrl('QV:GroupCtrlMsgPC') {}
/** A broadcast to every running app. */
export class QvSysRoomCtrlMessage extends ctrl('QV:SysRoomCtrlMsg') {}

export class QvVoiceMessage extends extend(QvContent, {
  objectName: given('QV:VoiceMsg'),
  remoteUrl: text(),
  /** In milliseconds. */
  duration: int(),
  md5: text(),
  extra,
  sendTimestamp,
}) {
  override conversationDigest() {
    return '[语音]';
  }
}

export class QvLikeMessage extends extend(QvContent, {
  objectName: given('QV:LikeMsg'),
  content: text(),
  extra,
  sendTimestamp,
}) {
  /** It brings a red packet. */
  get hasRedPacketFlag() {
    return decodeExtraJson(this.extra).packet_flag === 1;
  }

  override conversationDigest() {
    return this.content || 'Ta喜欢了你';
  }
}

export class QvFollowMessage extends extend(QvContent, {
  objectName: given('QV:FollowMsg'),
  content: text(),
  extra,
  sendTimestamp,
}) {
  override conversationDigest() {
    return this.content || 'Ta关注了你';
  }
}

/** A card of the house with a picture. */
export class QvArticleMessage extends extend(QvContent, {
  objectName: given('QV:ArticleMsg'),
  splash: text(''),
  title: text(''),
  digest: text(''),
  jumpUri: text(''),
  sendTimestamp,
  extra,
}) {
  /** The only kind that says it as an object. */
  override encode() {
    return JSON.stringify({ body: this.toJson(), ...peopleOf(this) });
  }

  override conversationDigest() {
    return '图文消息';
  }
}

const kinds: (typeof QvContent)[] = [
  QvRoomCtrlMessage,
  QvPrivateCtrlMessage,
  QvPrivateCtrlMessagePersisted,
  QvPrivateCtrlMessagePersistedCounted,
  QvSystemCtrlMessage,
  QvGroupCtrlMessage,
  QvGroupCtrlMessagePersisted,
  QvGroupCtrlMessagePersistedCounted,
  QvVoiceMessage,
  QvLikeMessage,
  QvFollowMessage,
  QvSysRoomCtrlMessage,
  QvArticleMessage,
];
const kindOf = new Map(kinds.map((kind) => [new kind().objectName, kind]));

/** What the message service left to the app. Nothing for a content that cannot be read. */
export function decodeCustomMessageContent(objectName?: string, map?: Json): ImContent | undefined {
  const kind = map && objectName ? kindOf.get(objectName) : undefined;
  if (!kind || !map) {
    Logger.info(`unsupported rc msg type: ${objectName}`);
    return new TextMessage('此版本不支持该类型消息的展示');
  }
  try {
    if (!map.user && kind !== QvSysRoomCtrlMessage) throw new ReadError('expected a sender, found none');
    const body = typeof map.body === 'string' ? JSON.parse(map.body) : map.body;
    return kind.fromJson(body, readPeople(map));
  } catch (error) {
    console.warn(`${kind.name}.fromJson failed with ${error}`);
  }
}
