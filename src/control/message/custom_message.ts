import { greetings } from '#/config/greetings';
import { DorvZTConfigManager } from '#/control/config/remote_config';

interface GreetingOptions {
  isCardFlag?: number;
  isNewUser?: boolean;
  /** Of the list in which the other was found. */
  mdToken?: string;
}

/** The row of the message, or "tips" that say in the chat why it hasn't gone out. */
type Outcome = { readonly type: string } | undefined;

/** Both ask the server first whether the message may be sent; nothing where it may not. */
interface GreetingSlots {
  sendPrivateLikeMessage(text: string, uid: number, options: GreetingOptions): Promise<Outcome>;
  sendPrivateFollowMessage(uid: number): Promise<Outcome>;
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

  /** Users who were liked but got no greeting yet, because an answer was lost. */
  unsaid: new Set<number>(),

  // Whether a message has gone out.

  async sendRandomMessage(uid: number | undefined, text: string, options: GreetingOptions = {}): Promise<boolean> {
    if (!isUser(uid)) return false;
    const isSent = isOut(await RandomCustomMessage.slots.sendPrivateLikeMessage?.(text, uid, options));
    if (isSent) RandomCustomMessage.unsaid.delete(uid);
    return isSent;
  },
  async sendFollowMessage(uid: number | undefined): Promise<boolean> {
    return isUser(uid) && isOut(await RandomCustomMessage.slots.sendPrivateFollowMessage?.(uid));
  },
};

const isOut = (outcome: Outcome) => !!outcome && outcome.type !== 'tips';

const isUser = (uid: number | undefined): uid is number => !!uid && uid > 0;
