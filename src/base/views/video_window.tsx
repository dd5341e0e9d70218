import { w } from '#/base/screen';
import { StreamView } from '#/platform/stream/stream_view';

/** A live picture by its texture id; -1 shows nothing. Width and height are design units. */
export function VideoWindow({ id, width, height }: { id: number; width: number; height: number }) {
  return <StreamView textureId={id} style={{ width: w(width), height: w(height) }} />;
}
