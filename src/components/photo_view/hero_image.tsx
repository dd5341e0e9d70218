import { type RefObject, useEffect, useRef, useState } from 'react';
import { PixelRatio, View } from 'react-native';
import { asset } from '#/base/asset';
import { pointSize } from '#/base/frame_size';
import { dealWithImage } from '#/base/picture_address';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Tap } from '#/base/views/tap';
import { useRetry } from '#/base/views/use_retry';
import { Picture } from '#/platform/picture';
import type { Spot } from './flight';
import { fromMiddle } from './photo_place';

/** A thumbnail from which the photo flies, and to which it returns. */
export interface Hero {
  /** Its width by its height, uncut. */
  ratio: number | undefined;
  /** Its place on the screen; undefined if it is out of sight. */
  spot(): Spot | undefined;
  /** It is hidden while the viewer shows the photo. */
  hide(isHidden: boolean): void;
}

const heroes = new Map<string, Hero>();
export const heroOf = (tag: string | undefined) => heroes.get(tag ?? '');

/** Only the first nine photos of a list fly. `position` and `className` tell lists with the same photos apart. */
export function heroTag(photos: readonly string[], index: number, position = 0, className = ''): string | undefined {
  if (index >= Math.min(photos.length, 9)) return;
  return `${photos[index]}${index}+${position}${className && `+${className}`}`;
}

/** The address of a photo small enough for a list. The viewer shows it, too, until it has the photo itself. */
export const smallPhoto = (address: string) =>
  dealWithImage(address, { width: Math.ceil(w(110) * PixelRatio.get()), keepRatioByWidth: true });

interface HeroSize {
  /** In design units; without them it fills its parent. */
  width?: number;
  height?: number;
}

/** A photo of a list that opens in `ExtendPhotoView`. */
export const buildHeroImageWidget = (
  photos: readonly string[],
  index: number,
  position?: number,
  className?: string,
  size: HeroSize = {},
) => <HeroImage {...size} address={photos[index] ?? ''} tag={heroTag(photos, index, position, className)} />;

function HeroImage({ address, tag, width, height }: HeroSize & { address: string; tag?: string }) {
  const ratio = useRef<number>(undefined);
  const { box, isHidden } = useHero(tag, ratio);
  const [tries, setTries] = useState(1);
  const [hasFailed, setFailed] = useState(false);
  const retry = () => {
    setTries(tries + 1);
    setFailed(false);
  };
  useRetry(hasFailed, retry);

  const size = width === undefined || height === undefined ? s.whole : { width: w(width), height: w(height) };
  return (
    <View ref={box} style={[s.box, size, isHidden && s.hidden]}>
      {(hasFailed || tries > 1) && ( // it stays below while the photo is fetched again, so that a failure doesn't flicker
        <Tap disabled={!hasFailed} accessibilityLabel="重新加载" onPress={retry} style={s.whole}>
          <Picture source={asset('images/avatar_default.png')} fit="fill" onLoad={ignore} onError={ignore} />
        </Tap>
      )}
      {!hasFailed && (
        <Picture
          key={`${address} ${tries}`}
          source={{ uri: smallPhoto(address) }}
          fit="cover"
          onLoad={(across, down) => {
            ratio.current = across / down;
          }}
          onError={() => setFailed(true)}
        />
      )}
    </View>
  );
}

/** Makes any view a thumbnail: `box` is its ref, `ratio` the photo's width by its height. */
export function useHero(tag: string | undefined, ratio: RefObject<number | undefined>) {
  const box = useRef<View>(null);
  const [isHidden, setHidden] = useState(false);
  useEffect(() => {
    if (!tag) return;
    const hero: Hero = {
      get ratio() {
        return ratio.current;
      },
      spot: () => (box.current ? spotOf(box.current) : undefined),
      hide: setHidden,
    };
    heroes.set(tag, hero);
    return () => {
      if (heroes.get(tag) === hero) heroes.delete(tag);
    };
  }, [tag, ratio]);
  return { box, isHidden };
}

const ignore = () => {};

function spotOf(view: View): Spot | undefined {
  const box = view.getBoundingClientRect();
  const middle = fromMiddle({ x: box.x + box.width / 2, y: box.y + box.height / 2 });
  const [width, height] = [box.width / pointSize(), box.height / pointSize()];
  const isSeen = Math.abs(middle.x) < (screen.width + width) / 2 && Math.abs(middle.y) < (screen.height + height) / 2;
  return width && isSeen ? { ...middle, width, height } : undefined;
}

const s = sheet({
  box: { overflow: 'hidden', backgroundColor: colors.ground },
  whole: { width: '100%', height: '100%' },
  hidden: { opacity: 0 },
});
