import { View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import { RichWords } from '#/components/rich_words';
import type { DeltaData } from '#/model/rich_text';
import type { QuestionLook } from '#/utils/dialog_util';
import { Words } from './card';
import { showConfirmDialog } from './confirm_dialog';

interface SupervisorOperateAlertProps {
  title?: string;
  content: string | readonly DeltaData[];
  /** There is more to read about it. */
  hasDetail?: boolean;
  /** What a tap on a link in it does. */
  follow?: (link: string) => void;
}

/** Tells the user of a measure that the moderators have taken. True: the user wants to read the details. */
export function showSupervisorOperateAlert(
  { title, content, hasDetail, follow = () => {} }: SupervisorOperateAlertProps,
  look?: QuestionLook,
) {
  maidianApi.upload('matchmaker_violation_notice_popup', 'visit');
  return showConfirmDialog(
    {
      picture: <Title title={title} />,
      content: (
        <Txt size={16} color={colors.ink} style={s.content}>
          {typeof content === 'string' ? content : <RichWords spans={content} follow={follow} />}
        </Txt>
      ),
      singleButton: !hasDetail,
      confirmText: hasDetail ? '阅读详情' : '确定',
      cancelText: '确定',
    },
    look,
  );
}

const Title = ({ title }: { title?: string }) => (
  <View style={s.head}>
    <Img src="images/icon_alert.png" width={80} height={80} style={s.clear} />
    {title !== undefined && (
      <Words size={18} weight={700} color={colors.ink}>
        {title}
      </Words>
    )}
  </View>
);

const s = sheet({
  head: { marginTop: -8, marginBottom: 14, alignItems: 'center', gap: 14 },
  clear: { backgroundColor: 'transparent' },
  content: { marginBottom: 16, lineHeight: 23 },
});
