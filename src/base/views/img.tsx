import { useState } from 'react';
import { PixelRatio, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { asset, assetRatio } from '#/base/asset';
import { dealWithImage } from '#/base/picture_address';
import { w } from '#/base/screen';
import { colors } from '#/base/theme';
import { fetchPicture, Picture } from '#/platform/picture';
import { useRetry } from './use_retry';

interface ImgProps {
  /** A picture of the app ("images/…") or an address. */
  src?: string | null;
  /** In design units. With one of the two, the other follows from the picture; without both, `style` decides. */
  width?: number;
  height?: number;
  radius?: number;
  fit?: 'cover' | 'contain' | 'fill';
  blur?: number;
  /** A picture of the app that stands in while there is no other. */
  placeholder?: string;
  style?: StyleProp<ViewStyle>;
}

export function Img({ src, width, height, radius, fit = 'cover', blur, placeholder, style }: ImgProps) {
  const [result, setResult] = useState<{ src: string; ratio?: number }>();
  const own = src?.startsWith('images/') ? src : undefined;
  const known = result?.src === src ? result : undefined;
  const failed = known && !known.ratio;
  useRetry(!!failed, () => setResult(undefined));
  const follows = (width === undefined) !== (height === undefined);

  const box: ViewStyle = {
    width: width === undefined ? undefined : w(width),
    height: height === undefined ? undefined : w(height),
    aspectRatio: follows ? (own ? assetRatio(own) : known?.ratio) : undefined,
    borderRadius: radius === undefined ? undefined : w(radius),
  };
  return (
    <View style={[s.box, box, !own && !known?.ratio && s.waiting, style]}>
      {!!placeholder && !known?.ratio && (
        <Picture key={placeholder} source={asset(placeholder)} fit={fit} onLoad={ignore} onError={ignore} />
      )}
      {!!src && !failed && (
        <Picture
          key={src}
          source={own ? asset(own) : { uri: addressOf(src, width, height) }}
          fit={fit}
          blur={blur && w(blur)}
          onLoad={own && !placeholder ? ignore : (across, down) => setResult({ src, ratio: across / down || 1 })}
          onError={() => setResult({ src })}
        />
      )}
    </View>
  );
}

/** Preloads a picture for an `Img` of this size. */
export async function fetchImg(src: string, width?: number, height?: number): Promise<boolean> {
  const own = src.startsWith('images/') && (asset(src) as { uri?: string });
  const address = own ? own.uri : addressOf(src, width, height);
  return !address || fetchPicture(address);
}

/** The address of a reduced copy. Only squares are cropped by the server: its few other shapes would cut the picture. */
const addressOf = (src: string, width?: number, height = 0) =>
  dealWithImage(src, { width: pixels(width && Math.max(width, height)), keepRatioByWidth: width !== height });

const ignore = () => {};
const pixels = (units?: number) => (units === undefined ? undefined : Math.round(w(units) * PixelRatio.get()));

const s = StyleSheet.create({
  box: { overflow: 'hidden' },
  /** Visible on light and dark pages. */
  waiting: { backgroundColor: colors.line },
});
