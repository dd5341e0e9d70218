import { useRef } from 'react';
import { ScrollView, View } from 'react-native';
import { useModel } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Txt } from '#/base/views/txt';
import { CommonHeaderWidget } from '#/components/common_header';
import { JhButton } from '#/components/jh_button';
import { PageFoot } from '#/components/page_foot';
import { NetworkDiagnoseState } from './network_diagnose_state';

/** Tests the connection to the app's servers. The user can copy the report. */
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
      <PageFoot>
        <JhButton
          guard
          text={state.isAnalyzing ? '正在检测中' : '复制诊断结果'}
          isPale={!state.report}
          width={260}
          onPressed={() => state.copy()}
        />
      </PageFoot>
    </View>
  );
}

const s = sheet({
  page: { flex: 1, backgroundColor: colors.card },
  log: { flex: 1 },
  lines: { padding: 16 },
  text: { lineHeight: 24 },
});
