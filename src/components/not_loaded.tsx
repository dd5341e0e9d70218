import { useEffect, useRef } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import { JhButton } from '#/components/jh_button';
import { onOnline } from '#/platform/device/on_online';

interface NotLoadedProps {
  what: string;
  retry: () => unknown;
  /** It fills the page, or most of it. */
  isLarge?: boolean;
  /** Of the words, over another ground. */
  color?: string;
  style?: StyleProp<ViewStyle>;
}

/**
 * Stands for a part of a page that failed to load. Tries again when the network is back. Lists have `RowsView` instead.
 */
export function NotLoaded({ what, retry, isLarge, color = colors.muted, style }: NotLoadedProps) {
  const again = useRef(retry);
  again.current = retry;
  useEffect(() => onOnline(() => again.current()), []);
  return (
    <View style={[s.all, style]}>
      {isLarge && <Img src="images/load_failed.png" width={120} height={120} style={s.clear} />}
      <Txt size={14} color={color}>
        {what}没有加载出来
      </Txt>
      <RetryButton retry={retry} />
    </View>
  );
}

/** Below what tells that something failed to load. */
export const RetryButton = ({ retry }: { retry: () => unknown }) => (
  <JhButton text="重试" size="medium" width={132} onPressed={() => void retry()} />
);

const s = sheet({
  all: { alignItems: 'center', justifyContent: 'center', gap: 12 },
  clear: { backgroundColor: 'transparent' },
});
