import { useState } from 'react';
import { ScrollView, View } from 'react-native';
import { nav } from '#/base/navigation';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { CommonHeaderWidget } from '#/components/common_header';
import { LinkRow, SettingCard } from '#/components/setting_rows';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { ReportModel } from '#/model/report';
import type { UserInfo } from '#/model/user';
import { showModalBottomSheetWithAlpha } from '#/utils/dialog_util';
import ReportDetailPage from './report_detail_page';
import { ReportPanel } from './report_panel';

interface ReportCenterProps {
  /** The place where the report begins, for which reasons can be configured: "im", "match_im", "group", "on_live" … */
  scenes: string;
  userInfo: UserInfo;
  /** Who is reported, and where. */
  reportModel: ReportModel;
}

/** The first step of a report: its reason. */
export default function ReportCenterPage(props: ReportCenterProps) {
  const choose = (reason: string) => {
    const { scenes, userInfo } = props;
    const { report_model, show_amount_input } = reportFor(reason, props);
    void nav.push('/report/detail', { user_info: userInfo, report_model, show_amount_input, scenes });
  };
  return (
    <View style={s.page}>
      <CommonHeaderWidget title="举报中心" />
      <Reasons scenes={props.scenes} onChoose={choose} />
    </View>
  );
}

/** The same as a panel over the lower half of a room. */
export const showReportCenter = (props: ReportCenterProps) =>
  showModalBottomSheetWithAlpha(<ReportCenterPanel {...props} />, { full: true });

function ReportCenterPanel(props: ReportCenterProps) {
  const choose = (reason: string) => {
    const { report_model: reportModel, show_amount_input: showAmountInput } = reportFor(reason, props);
    const about = { ...props, reportModel, showAmountInput, isFullPage: false };
    void showModalBottomSheetWithAlpha(<ReportDetailPage {...about} />, { full: true });
  };
  return (
    <ReportPanel>
      <Reasons scenes={props.scenes} onChoose={choose} />
    </ReportPanel>
  );
}

const reportFor = (content: string, { reportModel }: ReportCenterProps) => ({
  report_model: new ReportModel({ ...reportModel, content }),
  show_amount_input: content === FRAUD,
});

interface ReasonsProps {
  scenes: string;
  onChoose: (reason: string) => void;
}

function Reasons({ scenes, onChoose }: ReasonsProps) {
  const [reasons] = useState(() => reasonsOf(scenes));
  return (
    <ScrollView contentContainerStyle={[s.reasons, { paddingBottom: screen.bottom + w(12) }]}>
      <Txt size={14} color={colors.muted} style={s.prompt}>
        请告诉我们你想举报该用户的理由
      </Txt>
      <SettingCard>
        {reasons.map((reason, i) => (
          <LinkRow key={reason} title={reason} isLast={i === reasons.length - 1} onPress={() => onChoose(reason)} />
        ))}
      </SettingCard>
      <Tap role="link" onPress={() => nav.push('/report/explanation')} style={s.notice}>
        <Txt size={14} color={colors.link}>
          举报须知
        </Txt>
      </Tap>
    </ScrollView>
  );
}

function reasonsOf(scenes: string): readonly string[] {
  const configured: unknown = DorvZTConfigManager.instance.scenesReportReasonMap[scenes];
  const isGood =
    Array.isArray(configured) && configured.length > 0 && configured.every((one) => typeof one === 'string');
  return isGood ? [...new Set(configured)] : REASONS;
}

const FRAUD = '涉嫌诈骗';
const REASONS = [
  '涉黄、涉政、涉恐、违法',
  '冒充官方',
  '垃圾广告/骚扰',
  '侮辱谩骂',
  FRAUD,
  '引导嘉宾去其他平台',
  '恶意扰乱直播秩序',
  '头像昵称违规',
  '恶意拉人，抢徒弟',
  '侵犯他人隐私',
];

const s = sheet({
  page: { flex: 1, backgroundColor: colors.ground },
  reasons: { paddingTop: 14 },
  prompt: { marginHorizontal: 16, marginBottom: 10 },
  notice: { alignSelf: 'center', minHeight: 44, paddingHorizontal: 20, justifyContent: 'center' },
});
