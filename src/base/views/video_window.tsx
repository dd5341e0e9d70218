import { w } from '#/base/screen';
import { StreamView } from '#/platform/stream/stream_view';

interface VideoWindowProps {
  id: number;
  width: number;
  height: number;
  /** It lies over another video. */
  isOnTop?: boolean;
}

/** A live picture by its texture id; -1 shows nothing. Width and height are design units. */
export function VideoWindow({ id, width, height, isOnTop }: VideoWindowProps) {
  return <StreamView textureId={id} isOnTop={isOnTop} style={{ width: w(width), height: w(height) }} />;
}
