import { createRef, type ReactNode } from 'react';
import { View } from 'react-native';
import Svg from 'react-native-svg';
import { Controller, useRedraw } from '#/base/controller';
import { randomHex } from '#/platform/random_hex';
import { files } from '#/platform/storage/files';

interface Drawing {
  width: number;
  height: number;
  content: ReactNode;
}

/** In milliseconds: by then the pictures within a drawing are decoded. */
const DRYING = 500;
/** Pixels for each unit of a drawing. */
const SHARPNESS = 3;

/** Renders drawings, that is the content of an `Svg`, to picture files. A `DrawingBoard` has to be mounted. */
export class Pencil extends Controller {
  drawing: Drawing | undefined;
  readonly paper = createRef<Svg>();

  /** Gives the path of a PNG file. Pictures within the drawing have to be `embedded`. */
  async draw(drawing: Drawing): Promise<string> {
    this.drawing = drawing;
    this.update();
    await new Promise<void>((dry) => this.after(DRYING, dry));
    const size = { width: drawing.width * SHARPNESS, height: drawing.height * SHARPNESS };
    const png = await new Promise<string>((done) => this.paper.current?.toDataURL(done, size));
    const path = `${files.cache}/drawings/${randomHex(8)}.png`;
    await files.write(
      path,
      Uint8Array.from(atob(png), (char) => char.charCodeAt(0)),
    );
    return path;
  }
}

/** Where a pencil draws. The page covers it with something else. */
export function DrawingBoard({ pencil }: { pencil: Pencil }) {
  useRedraw(pencil);
  const { drawing } = pencil;
  if (!drawing) return null;
  const { width, height, content } = drawing;
  return (
    <View style={{ position: 'absolute', width, height }} aria-hidden>
      <Svg ref={pencil.paper} width={width} height={height} viewBox={`0 0 ${width} ${height}`}>
        {content}
      </Svg>
    </View>
  );
}
