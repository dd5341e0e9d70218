import { greetings } from '#/config/greetings';
import { DorvZTConfigManager } from '#/control/config/remote_config';

interface GreetingOptions {
  isCardFlag?: number;
  isNewUser?: boolean;
  /** Of the list in which the other was found. */
  mdToken?: string;
}

/** Both ask the server first whether the message may be sent; nothing where it may not. */
interface GreetingSlots {
  sendPrivateLikeMessage(text: string, uid: number, options: GreetingOptions): Promise<unknown>;
  sendPrivateFollowMessage(uid: number): Promise<unknown>;
}

/** First words to strangers. */
export const RandomCustomMessage = {
  /** Filled at start-up by the part that keeps the chats. */
  slots: {} as Partial<GreetingSlots>,

  randomMessageContent(): string {
    const { autoSayhelloTextList: configured } = DorvZTConfigManager.instance;
    const texts = configured.length ? configured : greetings;
    return texts[Math.floor(Math.random() * texts.length)] ?? '';
  },

  // Whether a message has gone out.

  async sendRandomMessage(uid: number | undefined, text: string, options: GreetingOptions = {}): Promise<boolean> {
    return isUser(uid) && !!(await RandomCustomMessage.slots.sendPrivateLikeMessage?.(text, uid, options));
  },
  async sendFollowMessage(uid: number | undefined): Promise<boolean> {
    return isUser(uid) && !!(await RandomCustomMessage.slots.sendPrivateFollowMessage?.(uid));
  },
};

const isUser = (uid: number | undefined): uid is number => !!uid && uid > 0;
