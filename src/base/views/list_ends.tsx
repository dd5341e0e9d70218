import { type ReactNode, useEffect, useRef } from 'react';
import { ActivityIndicator, Animated, Platform, View } from 'react-native';
import { nativeDriver } from '#/base/motion';
import { h, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Svga } from '#/base/views/svga';
import { Txt } from '#/base/views/txt';

/** The header that a pull brings out above a list. */
export function RefreshHeader({ bottomMargin = 18 }: { bottomMargin?: number }) {
  return (
    <View style={[s.header, { paddingBottom: w(bottomMargin) }]}>
      <Svga src="images/loading.svga" style={s.loading} />
    </View>
  );
}

interface RefreshCustomFooterProps {
  loading: boolean;
  noMore: boolean;
  /** The last load has failed. */
  failed?: boolean;
  noMoreBuilder?: () => ReactNode;
}

/** Below a list: a spinner while more rows load, and the end mark after the last one. */
export function RefreshCustomFooter({ loading, noMore, failed = false, noMoreBuilder }: RefreshCustomFooterProps) {
  const ended = noMore && !failed && !loading;
  const opacity = useRef(new Animated.Value(ended ? 1 : 0)).current;
  useEffect(() => {
    Animated.timing(opacity, { toValue: ended ? 1 : 0, duration: 500, useNativeDriver: nativeDriver }).start();
  }, [ended, opacity]);
  return (
    <View style={s.footer}>
      {loading && !noMore && <ActivityIndicator color={colors.faint} size={w(20)} />}
      {ended && <Animated.View style={{ opacity }}>{noMoreBuilder?.() ?? <EndRow />}</Animated.View>}
    </View>
  );
}

/** Stands below the last row of a list, with room for what lies over the bottom of the page. */
export function WithoutBottomWidget({ showTip, text }: { showTip: boolean; text?: string }) {
  return <View style={s.end}>{showTip && <EndRow text={text} />}</View>;
}

function EndRow({ text = '到底啦' }: { text?: string }) {
  return (
    <View style={s.endRow}>
      <View style={s.line} />
      <Txt size={14} color={colors.faint} style={s.endText}>
        {text}
      </Txt>
      <View style={s.line} />
    </View>
  );
}

const s = {
  ...sheet({
    header: { position: 'absolute', left: 0, right: 0, bottom: 0, paddingTop: 3, alignItems: 'center' },
    loading: { width: '100%', height: 34 },
    footer: { height: 60, justifyContent: 'center' },
    endRow: {
      height: 59,
      paddingHorizontal: 20,
      gap: 10,
      flexDirection: 'row',
      alignItems: 'center',
      justifyContent: 'space-between',
    },
    endText: { lineHeight: 19, flexShrink: 0 },
    line: { width: 130, flexShrink: 1, height: 0.5, backgroundColor: colors.line },
  }),
  end: {
    height: w(59),
    marginBottom: Platform.OS === 'ios' ? h(82) : w(54),
  },
};
