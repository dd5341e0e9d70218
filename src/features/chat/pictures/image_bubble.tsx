import { useRef, useState } from 'react';
import { View } from 'react-native';
import { dealWithImage } from '#/base/picture_address';
import { sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { useRetry } from '#/base/views/use_retry';
import { heroTag, useHero } from '#/components/photo_view/hero_image';
import { Picture } from '#/platform/picture';
import { nearestPicture } from '../chat_pictures';
import type { ImMessageImage } from '../messages';
import type { RowProps } from '../rows';
import { showPicture } from './show_picture';

interface Size {
  width: number;
  height: number;
}

/** Sizes of pictures that were shown before, so that their rows don't jump. */
const sizes = new Map<string, Size>();

/** A picture in its own shape. A tap shows it in full. */
export function ImageBubble({ row: { imageUri, rcMsg } }: RowProps<ImMessageImage>) {
  const whole = nearestPicture(imageUri);
  const address = dealWithImage(whole, { width: 512, keepRatioByWidth: true });
  const position = rcMsg?.messageId;
  const [size, setSize] = useState(sizes.get(address));
  const [tries, setTries] = useState(1);
  const [hasFailed, setFailed] = useState(!imageUri);
  const ratio = useRef<number>(undefined);
  const { box, isHidden } = useHero(heroTag([whole], 0, position), ratio);
  const load = (width: number, height: number) => {
    const fitting = fitted(width, height);
    ratio.current = width / height;
    sizes.set(address, fitting);
    setSize(fitting);
  };
  const retry = () => {
    setFailed(false);
    setTries(tries + 1);
  };
  useRetry(hasFailed && !!imageUri, retry);
  return (
    <Tap
      disabled={!imageUri}
      role="button"
      aria-label="查看图片"
      onPress={() => (hasFailed ? retry() : showPicture(whole, position))}
    >
      <View ref={box} style={[s.box, size, isHidden && s.hidden]}>
        {!size && (
          <View style={s.waiting}>
            <Icon name="image-fill" size={34} color={colors.faint} />
            <Txt size={12} color={colors.faint}>
              {hasFailed ? '图片加载失败' : '图片加载中...'}
            </Txt>
          </View>
        )}
        {!hasFailed && (
          <Picture key={tries} source={{ uri: address }} fit="cover" onLoad={load} onError={() => setFailed(true)} />
        )}
      </View>
    </Tap>
  );
}

const [LEAST, MOST] = [64, 226];

/** Very long pictures are cut to their middle. */
function fitted(width: number, height: number): Size {
  const scale = Math.min(1, w(MOST) / width, w(MOST) / height);
  return { width: Math.max(width * scale, w(LEAST)), height: Math.max(height * scale, w(LEAST)) };
}

const s = sheet({
  box: { width: 150, height: 150, borderRadius: 16, overflow: 'hidden', backgroundColor: colors.blush },
  hidden: { opacity: 0 },
  waiting: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 6 },
});
