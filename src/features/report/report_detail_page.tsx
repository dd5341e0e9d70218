import { View } from 'react-native';
import { useModel } from '#/base/controller';
import { useRoute } from '#/base/navigation';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { FormScroll } from '#/base/views/form_scroll';
import { useKeyboardHeight } from '#/base/views/keyboard_height';
import { CommonHeaderWidget } from '#/components/common_header';
import { JhButton } from '#/components/jh_button';
import { ReportForm, type ReportFormProps } from './report_form';
import { ReportPanel } from './report_panel';
import { ReportSections } from './report_sections';

/** The second step of a report: what happened. */
export default function ReportDetailPage(props: ReportFormProps) {
  const route = useRoute();
  const form = useModel(() => new ReportForm(props, route));
  const keyboard = useKeyboardHeight();
  const foot = Math.max(screen.bottom, w(12));
  const content = (
    <>
      <FormScroll keyboardDismissMode="on-drag" contentContainerStyle={s.content}>
        <ReportSections form={form} />
      </FormScroll>
      <View style={[s.foot, { paddingBottom: keyboard ? keyboard + w(8) : foot }]}>
        <JhButton text="提交" width={260} act={form.submitting} onPressed={form.submit} />
      </View>
    </>
  );
  if (!props.isFullPage) return <ReportPanel>{content}</ReportPanel>;
  return (
    <View style={s.page}>
      <CommonHeaderWidget title="举报中心" />
      {content}
    </View>
  );
}

const s = sheet({
  page: { flex: 1, backgroundColor: colors.ground },
  content: { paddingTop: 14, paddingBottom: 20, gap: 12 },
  foot: { paddingTop: 8, alignItems: 'center', backgroundColor: colors.ground },
});
