import { Obs } from '#/base/observable';
import type { Look } from './beauty_painter';
import type { FromWorker, ToWorker } from './beauty_worker';

declare const MediaStreamTrackProcessor: new (from: {
  track: MediaStreamTrack;
  maxBufferSize: number;
}) => { readable: ReadableStream<VideoFrame> };
declare const MediaStreamTrackGenerator: new (of: {
  kind: 'video';
}) => MediaStreamTrack & { writable: WritableStream<VideoFrame> };

const PLAIN: Look = { smooth: 0, white: 0, redden: 0, pink: 0 };

/** What the filter can change; in some browsers nothing. Faces keep their shape: nothing here knows where eyes are. */
export const CHANGES = ('MediaStreamTrackGenerator' in globalThis ? Object.keys(PLAIN) : []) as readonly (keyof Look)[];

/** How the user wants to look. The camera's next picture follows it. */
export const look = new Obs<Look>(PLAIN);

/** Stickers need eyes, too. */
export const wear = (_sticker?: Uint8Array) => {};

/** The camera as others see it: its own track while nothing is to be changed, else the filter's. */
export class SeenCamera {
  readonly media: MediaStream;
  readonly #forget: () => void;
  #endFilter?: () => void;
  #hasFailed = false;

  /** `onSwitch` passes on which track it is now. */
  constructor(
    readonly camera: MediaStreamTrack,
    readonly onSwitch: () => Promise<unknown>,
  ) {
    this.media = new MediaStream([camera]);
    this.#forget = look.listen(() => void this.#settle());
    void this.#settle();
  }

  close() {
    this.#forget();
    this.#endFilter?.();
    this.camera.stop();
  }

  async #settle() {
    const isPlain = this.#hasFailed || Object.values(look.value).every((strength) => strength === 0);
    if (!isPlain) {
      this.#endFilter ??= filter(this.camera, {
        show: (track) => this.#show(track),
        fail: (why) => this.#fail(why),
      });
    } else if (this.#endFilter) {
      const end = this.#endFilter;
      this.#endFilter = undefined;
      await this.#show(this.camera);
      end();
    }
  }

  async #show(track: MediaStreamTrack) {
    for (const shown of this.media.getTracks()) this.media.removeTrack(shown);
    this.media.addTrack(track);
    await this.onSwitch();
  }

  /** The plain picture is better than none. */
  #fail(why: unknown) {
    console.warn('The camera goes on without its filter:', why);
    this.#hasFailed = true;
    void this.#settle();
  }
}

interface FilterEvents {
  show: (track: MediaStreamTrack) => void;
  fail: (why: unknown) => void;
}

/** Filters in a worker, apart from the busy page. `show` gets the track with its first picture. The result ends it. */
function filter(camera: MediaStreamTrack, { show, fail }: FilterEvents): () => void {
  const source = camera.clone(); // ends before the camera does
  const pictures = new MediaStreamTrackProcessor({ track: source, maxBufferSize: 1 }).readable;
  const track = new MediaStreamTrackGenerator({ kind: 'video' });
  const worker = new Worker(new URL('./beauty_worker', window.location.href));
  const tell = (what: ToWorker, given: Transferable[] = []) => worker.postMessage(what, given);
  worker.onmessage = ({ data: { error } }: MessageEvent<FromWorker>) => (error ? fail(error) : show(track));
  worker.onerror = ({ message }) => fail(message);
  tell({ look: look.value, pictures, output: track.writable }, [pictures, track.writable]);
  const forget = look.listen((value) => tell({ look: value }));
  return () => {
    forget();
    worker.onmessage = null;
    worker.onerror = null;
    source.stop(); // the worker ends by itself once there are no pictures any more
    track.stop();
  };
}
