import { BeautyPainter, type Look } from './beauty_painter';

/** The first message has all of it, later ones only a new look. */
export interface ToWorker {
  look: Look;
  pictures?: ReadableStream<VideoFrame>;
  output?: WritableStream<VideoFrame>;
}
/** The first picture is done, or there will be none any more. */
export type FromWorker = { error?: string };

const painter = new BeautyPainter();
let look: Look;

addEventListener('message', ({ data }: MessageEvent<ToWorker>) => {
  look = data.look;
  if (data.pictures && data.output) void paint(data.pictures, data.output);
});

/** Works picture by picture and by no clock, so it goes on in a covered window. */
async function paint(pictures: ReadableStream<VideoFrame>, output: WritableStream<VideoFrame>) {
  let isSeen = false;
  const painting = new TransformStream<VideoFrame, VideoFrame>({
    async transform(picture, painted) {
      try {
        painted.enqueue(await painter.paint(picture, look));
      } finally {
        picture.close();
      }
      if (!isSeen) tell({});
      isSeen = true;
    },
  });
  await pictures
    .pipeThrough(painting)
    .pipeTo(output)
    .catch((error) => tell({ error: String(error) }));
  close();
}

const tell = (what: FromWorker) => postMessage(what);
