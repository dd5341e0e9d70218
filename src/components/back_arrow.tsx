import type { ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { useRoute } from '#/base/navigation';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';

interface BackArrowProps {
  /** Over a picture. */
  isWhite?: boolean;
  /** In place of closing the page. */
  onPress?: () => void;
  style?: StyleProp<ViewStyle>;
  /** Beside the arrow. */
  children?: ReactNode;
}

/** Leads back from a page. */
export function BackArrow({ isWhite, onPress, style, children }: BackArrowProps) {
  const route = useRoute();
  return (
    <Tap guard role="button" aria-label="返回" onPress={onPress ?? (() => route.close())} style={style}>
      <Img src={`images/leading_back${isWhite ? '_white' : ''}.png`} width={30} height={30} />
      {children}
    </Tap>
  );
}
