import { DorvZTConfigManager } from '#/control/config/remote_config';
import type { Application } from './enter_private_room';

type Offer = Pick<Application, 'room' | 'freePrivateTimes' | 'linkCardCount' | 'freeMinutes'>;

interface Hints {
  title: string;
  hint: string;
  price: string;
  button: string;
}

/** What the mic of a private room costs a man. */
export const hintsFor = (offer: Offer): Hints => (offer.room.kind.hasPictures ? videoHints(offer) : voiceHints(offer));

function videoHints({ room, freePrivateTimes, linkCardCount, freeMinutes }: Offer): Hints {
  const { isUseNewTurnPrivate, privateRoomJoinLiveConfig: config } = DorvZTConfigManager.instance;
  const minute = config.minuteOf(room.kind);
  const hasCard = linkCardCount > 0;
  const free = freeMinutes > 0 ? `剩余专属免费上麦时长${freeMinutes}分钟` : hasCard ? '前1分钟免费' : '';
  if (isUseNewTurnPrivate) {
    const apply = '申请后就可以去私密视频房间约会了～';
    return {
      title: '申请专属私密房约会',
      hint: free ? apply : `${apply}上麦后消耗${minute}钻石/分钟`,
      price: freePrivateTimes > 0 ? '前30秒免费' : free,
      button: hasCard ? '立即免费体验' : '申请去专属',
    };
  }
  return {
    title: '申请专属相亲',
    // The sentence ends with the price in the line below.
    hint: `专属相亲只能申请后上麦${freeMinutes > 0 ? '，' : hasCard ? '' : '，上麦后消耗'}`,
    price: free || `${minute}钻/分钟`,
    button: hasCard ? '立即免费体验' : '申请专属相亲',
  };
}

function voiceHints({ room, freePrivateTimes }: Offer): Hints {
  const { isUseNewTurnPrivate: isNew, privateRoomJoinLiveConfig: config } = DorvZTConfigManager.instance;
  const isFree = config.privateVoiceRoomFirstMinuteFree === 1;
  const minute = config.minuteOf(room.kind);
  const price = `${minute}钻/分钟`;
  return {
    title: '申请专属语音',
    hint: isFree ? '专属语音只能申请后上麦' : '专属语音只能申请后上麦，上麦后消耗',
    price: isNew && freePrivateTimes > 0 ? '前30秒免费' : isFree ? `前1分钟免费，之后${price}` : price,
    button: isFree ? '立即免费体验' : '申请专属语音',
  };
}
