import { useEffect, useRef } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { sheet } from '#/base/screen';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { onOnline } from '#/platform/device/on_online';

interface NotLoadedProps {
  what: string;
  retry: () => unknown;
  look: { ink: string; soft: string };
  style?: StyleProp<ViewStyle>;
}

/**
 * Stands for a part of a page that failed to load. Tries again when the network is back. Lists have `RowsView` instead.
 */
export function NotLoaded({ what, retry, look: { ink, soft }, style }: NotLoadedProps) {
  const again = useRef(retry);
  again.current = retry;
  useEffect(() => onOnline(() => again.current()), []);
  return (
    <View style={[s.all, style]}>
      <Txt size={14} color={soft}>
        {what}没有加载出来
      </Txt>
      <Tap guard role="button" onPress={() => void retry()} style={[s.retry, { borderColor: soft }]}>
        <Txt size={14} color={ink}>
          重试
        </Txt>
      </Tap>
    </View>
  );
}

const s = sheet({
  all: { alignItems: 'center', justifyContent: 'center', gap: 12 },
  retry: { height: 40, borderRadius: 20, borderWidth: 0.8, paddingHorizontal: 22, justifyContent: 'center' },
});
