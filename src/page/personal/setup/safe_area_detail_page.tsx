import { useState } from 'react';
import { ScrollView, View } from 'react-native';
import { nav } from '#/base/navigation';
import { useNow } from '#/base/now';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Txt } from '#/base/views/txt';
import { CommonHeaderWidget } from '#/components/common_header';
import { JhButton } from '#/components/jh_button';

const NOTICE = `
在您注销同城暖柚账号前，请您充分阅读、理解并同意以下内容:
1、您所申请注销的账号是您依照同城暖柚用户协议约定进行注册并由同城暖柚提供给您的账号；
2、您所申请注销的账号处于安全状态，即账号未发生过被盗、被封禁等情形，且在最近三个月内未进行修改密码、换绑手机等重要信息变更的操作；
3、您注销成功后，平台将保留您的如下资产或权益30天：
A. 您的个人身份信息、好友信息、账户信息、认证、信息、粉丝数量等；
B. 您发布的任何信息（包含但不限于动态、视频、音频、图片、文字、评论等）数据内容；
C. 您账号内虚拟礼物、收益、余额、交易信息等。
在您成功注销账号30日后，平台将视为您自愿放弃该账号下的资产或权益，以上内容将被清空及/或删除，且无法恢复，其中未消耗的虚拟礼物不支持提现，需要您完成消耗后进行注销；
4、您确认您申请注销账号的行为不违反任何法律法规、不侵犯任何第三方的合法权益，否则因此产生的任何纠纷及赔偿由您自行承担,并赔偿因此给同城暖柚造成的全部损失；
5、在账号注销前及注销期间，如被第三方投诉、被国家机关调查或正处于诉讼、仲裁程序中，同城暖柚有权自行终止您账号注销的申请，且无需经您同意；
6、您注销同城暖柚账号并不视为您注销前的所有账号行为和相关责任得到豁免或减轻；
7、您注销成功后，您绑定的手机/微信/QQ等信息将会解绑，解绑后可再次注册(注册需满足通用规定，如同一手机/微信/华为账号，3年内只能注册一个同城暖柚账号)。
`
  .trim()
  .split('\n');

/** Seconds for reading the notice, in which the button is locked. */
const READING = 15;

/** The notice about closing an account. */
export default function SafeAreaDetailPage() {
  const [opened] = useState(Date.now);
  const left = Math.max(0, READING - Math.round((useNow() - opened) / 1000));
  return (
    <View style={s.page}>
      <CommonHeaderWidget title="注销须知" />
      <ScrollView contentContainerStyle={s.notice}>
        {NOTICE.map((paragraph) => (
          <Txt key={paragraph} size={14} color={colors.muted} style={s.paragraph}>
            {paragraph}
          </Txt>
        ))}
      </ScrollView>
      <View style={s.foot}>
        <JhButton
          guard
          text={left ? `申请注销 ${left}S` : '申请注销'}
          onPressed={left ? undefined : () => void nav.push('cancellation_account_info')}
          width={260}
        />
      </View>
    </View>
  );
}

const s = {
  ...sheet({
    page: { flex: 1, backgroundColor: colors.card },
    notice: { paddingHorizontal: 28, paddingTop: 12, paddingBottom: 20, gap: 12 },
    paragraph: { lineHeight: 21 },
  }),
  foot: { paddingTop: w(10), paddingBottom: screen.bottom + w(24), alignItems: 'center' } as const,
};
