import { Logger } from '#/base/logger';
import { EventChannel, MethodChannel } from '#/platform/channel';

export enum PlayVideoGiftErrorCode {
  fileNotExistence = 1,
  formatError = 2,
  playComplete = 3,
  downloadFailure = 4,
  playTimedout = 5,
  playStop = 6,
}

interface VideoGiftPlayResult {
  code: PlayVideoGiftErrorCode;
  message: string;
}

const channel = new MethodChannel('com.tesmar.morva/videogift');
const events = new EventChannel('com.tesmar.morva/videogift_event');

/** Seconds after its length at which a film is stopped. */
const GRACE = 2;

/** Ends the wait for the current film. */
let finish: ((result: VideoGiftPlayResult) => void) | undefined;
let isListening = false;

/** Plays the films of gifts over the room, one at a time. */
export const VideoGift = {
  /** Returns how the film ended. */
  async startPlayAnimationWithLocalPath(path: string, seconds: number): Promise<VideoGiftPlayResult> {
    if (!path) return { code: PlayVideoGiftErrorCode.fileNotExistence, message: '文件不存在' };
    listen();
    if (finish) await VideoGift.stop();
    const limit = seconds + GRACE;
    const message = `play gift ${path} timedout in ${limit}s`;
    let timer: ReturnType<typeof setTimeout> | undefined;
    const ended = new Promise<VideoGiftPlayResult>((done) => {
      finish = done;
      timer = setTimeout(done, limit * 1000, { code: PlayVideoGiftErrorCode.playTimedout, message });
    });
    try {
      await channel.invoke('start', { filePath: path });
      const result = await ended;
      if (result.code !== PlayVideoGiftErrorCode.playTimedout) return result;
      Logger.error(`${message}, finish this dispatch future to continue play next animation, if has any more to play`);
      finish = undefined; // its later events must not end the next film
      await VideoGift.stop();
      return result;
    } finally {
      clearTimeout(timer);
      finish = undefined;
    }
  },

  stop: () => channel.invoke('stop'),
};

/** The first film starts this, for as long as the app runs. */
function listen() {
  if (isListening) return;
  isListening = true;
  events.listen((event) => {
    const { code = PlayVideoGiftErrorCode.downloadFailure, message = '' } = event as Partial<VideoGiftPlayResult>;
    finish?.({ code: code in PlayVideoGiftErrorCode ? code : PlayVideoGiftErrorCode.downloadFailure, message });
  });
}
