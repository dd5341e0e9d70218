import { askVendor } from './ask_vendor';
import { standIns } from './vendors';

/** `errCode` is 0 for success. */
export type WechatAnswer = { errCode: number; errStr: string } & (
  | { kind: 'auth'; code?: string; state: string }
  | { kind: 'share'; type: number }
  | { kind: 'pay' }
);

export interface WechatShare {
  /** 0 a chat, 1 the moments. */
  scene: 0 | 1;
  title: string;
  description: string;
  thumbnail: string;
  link: string;
  /** Makes it a card of this mini program. */
  miniProgram?: { userName: string; path: string; type: number };
}

interface WechatOrder {
  appId: string;
  partnerId: string;
  prepayId: string;
  nonceStr: string;
  timeStamp: string;
  sign: string;
}

const listeners = new Set<(answer: WechatAnswer) => void>();

function tell(answer: WechatAnswer) {
  for (const listener of [...listeners]) listener(answer);
}

const outcome = (answer: object | undefined) =>
  answer ? { errCode: 0, errStr: '' } : { errCode: -2, errStr: '用户取消' };

/** Gives whether WeChat took the request. */
async function ask<T extends object>(page: string, about: Record<string, string>, answered?: (answer?: T) => void) {
  if (standIns) void askVendor<T>('wechat', page, about).then(answered);
  return standIns;
}

/** A request ends when WeChat has it. What the user does there is reported to `onAnswer`. */
export const wechat = {
  isInstalled: async () => standIns,

  /** The result unregisters the listener. */
  onAnswer(listener: (answer: WechatAnswer) => void): () => void {
    listeners.add(listener);
    return () => void listeners.delete(listener);
  },

  auth: (state: string) =>
    ask<{ code: string }>('auth', {}, (answer) =>
      tell({ kind: 'auth', ...outcome(answer), code: answer?.code, state }),
    ),

  share: ({ scene, title, description }: WechatShare) =>
    ask('share', { scene: String(scene), title, description }, (answer) =>
      tell({ kind: 'share', ...outcome(answer), type: 0 }),
    ),

  /** `picture`: the path of a file; `thumbnail`: an address. */
  shareImage: ({ scene }: { scene: 0 | 1; picture: string; thumbnail: string }) =>
    wechat.share({ scene, title: '图片', description: '', thumbnail: '', link: '' }),

  pay: ({ prepayId }: WechatOrder) =>
    ask('pay', { order: prepayId }, (answer) => tell({ kind: 'pay', ...outcome(answer) })),

  /** Lets the user agree to regular charges. */
  contract: (preEntrustId: string) => ask('contract', { order: preEntrustId }),

  /** `type`: 0 released, 1 a test, 2 a preview. */
  openMiniProgram: (userName: string, path: string, type: number) =>
    ask('mini', { userName, path, type: String(type) }),
};
