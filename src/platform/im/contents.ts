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
    const { userId: id, name, portrait, extra } = this.sendUserInfo ?? {};
    return JSON.stringify({
      ...this.body(),
      extra: this.extra,
      user: this.sendUserInfo && { id, name, portrait, extra },
      mentionedInfo: this.mentionedInfo,
    });
  }
}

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

export class VoiceMessage extends Content {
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
  if (map.user) {
    const { id, name, portrait, extra } = object(map.user);
    content.sendUserInfo = {
      userId: text(id),
      name: text(name),
      portrait: text(portrait),
      extra: typeof extra === 'object' && extra ? JSON.stringify(extra) : text(extra),
    };
  }
  if (map.mentionedInfo) content.mentionedInfo = object(map.mentionedInfo);
  return content;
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
