import { useRef } from 'react';
import { ActivityIndicator, ScrollView, View } from 'react-native';
import { useModel } from '#/base/controller';
import { screen, sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { CommonHeaderWidget } from '#/components/common_header';
import { NetworkDiagnoseState } from './network_diagnose_state';

/** Finds out what keeps the app from its servers, for a report that the user can send on. */
export default function NetworkDiagnosePage() {
  const state = useModel(() => new NetworkDiagnoseState());
  const list = useRef<ScrollView>(null);
  return (
    <View style={s.page}>
      <CommonHeaderWidget title="网络诊断" />
      <ScrollView
        ref={list}
        style={s.log}
        contentContainerStyle={s.lines}
        onContentSizeChange={() => list.current?.scrollToEnd()}
      >
        <Txt size={14} color={colors.muted} style={s.text}>
          {state.progress}
        </Txt>
      </ScrollView>
      <Tap guard role="button" style={[s.bar, { paddingBottom: screen.bottom }]} onPress={() => state.copy()}>
        {state.isAnalyzing && <ActivityIndicator size="small" color={colors.accentSoft} />}
        <Txt size={16} weight={500} color={state.report ? colors.accent : colors.faint}>
          {state.isAnalyzing ? '正在检测中' : '复制诊断结果'}
        </Txt>
      </Tap>
    </View>
  );
}

const s = sheet({
  page: { flex: 1, backgroundColor: colors.card },
  log: { flex: 1 },
  lines: { padding: 16 },
  text: { lineHeight: 24 },
  bar: {
    minHeight: 64,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    borderTopWidth: 1,
    borderTopColor: colors.line,
  },
});
