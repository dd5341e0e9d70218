import type { ImContent, ImSender } from './types';

/** The service's own kinds of content. All others reach the app as they are. */
abstract class Content implements ImContent {
  sendUserInfo?: ImSender;
  mentionedInfo?: ImContent['mentionedInfo'];
  extra?: string;

  abstract getObjectName(): string;
  abstract conversationDigest(): string;
  protected abstract body(): object;

  encode(): string {
    return JSON.stringify({ ...this.body(), extra: this.extra, ...peopleOf(this) });
  }
}

/** What every content tells beside its own matter: who sends it, and whom it mentions. */
export function peopleOf({ sendUserInfo, mentionedInfo }: Pick<ImContent, 'sendUserInfo' | 'mentionedInfo'>) {
  const { userId: id, name, portrait, extra } = sendUserInfo ?? {};
  return { user: sendUserInfo && { id, name, portrait, extra }, mentionedInfo };
}

/** The same as it arrives. Throws where it isn't what it should be. */
export function readPeople({ user, mentionedInfo }: Record<string, unknown>) {
  return {
    sendUserInfo: user ? readSender(object(user)) : undefined,
    mentionedInfo: mentionedInfo ? (object(mentionedInfo) as ImContent['mentionedInfo']) : undefined,
  };
}

const readSender = ({ id, name, portrait, extra }: Record<string, unknown>): ImSender => ({
  userId: text(id),
  name: text(name),
  portrait: text(portrait),
  extra: typeof extra === 'object' && extra ? JSON.stringify(extra) : text(extra),
});

export class TextMessage extends Content {
  constructor(public content = '') {
    super();
  }

  getObjectName() {
    return 'RC:TxtMsg';
  }
  conversationDigest() {
    return this.content;
  }
  protected body() {
    return { content: this.content };
  }
}

export class ImageMessage extends Content {
  /** Where everybody finds the picture, once it is uploaded. */
  imageUri?: string;
  /** The file on this device. */
  localPath?: string;

  getObjectName() {
    return 'RC:ImgMsg';
  }
  conversationDigest() {
    return '[图片]';
  }
  protected body() {
    return { imageUri: this.imageUri };
  }
}

class VoiceMessage extends Content {
  remoteUrl?: string;
  /** Seconds. */
  duration = 0;

  getObjectName() {
    return 'RC:HQVCMsg';
  }
  conversationDigest() {
    return '[语音]';
  }
  protected body() {
    return { remoteUrl: this.remoteUrl, duration: this.duration };
  }
}

/** Nothing for kinds that the app decodes itself. Throws where a field isn't what it should be. */
export function decodeContent(objectName: string, map: Record<string, unknown>): ImContent | undefined {
  const content = ownContent(objectName, map);
  if (!content) return;
  content.extra = text(map.extra);
  return Object.assign(content, readPeople(map));
}

function ownContent(objectName: string, map: Record<string, unknown>): Content | undefined {
  if (objectName === 'RC:TxtMsg') return new TextMessage(text(map.content));
  if (objectName === 'RC:ImgMsg') return Object.assign(new ImageMessage(), { imageUri: text(map.imageUri) });
  if (objectName === 'RC:HQVCMsg')
    return Object.assign(new VoiceMessage(), { remoteUrl: text(map.remoteUrl), duration: Number(map.duration ?? 0) });
}

function text(value: unknown): string | undefined {
  if (value === undefined || value === null) return;
  if (typeof value === 'string') return value;
  throw new TypeError(`A text was expected, not ${typeof value}`);
}

function object(value: unknown): Record<string, unknown> {
  if (typeof value === 'object' && value && !Array.isArray(value)) return value as Record<string, unknown>;
  throw new TypeError('An object was expected');
}
