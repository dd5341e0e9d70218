import { useState } from 'react';
import { ScrollView, View } from 'react-native';
import { activityAction } from '#/api/activity_action';
import { announce, toastNoAnswer } from '#/api/request';
import { useRoute } from '#/base/navigation';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { JhButton } from '#/components/jh_button';
import { jumpUtil } from '#/components/open_person';
import { Act } from '#/control/act';
import { showQuestion } from '#/utils/dialog_util';
import { showToastWidget } from '#/utils/toast/toast_util';
import { isCertified, meNow } from './me';
import { paragraphs } from './partner_agreement_text';

declare module '#/base/events' {
  interface AppEvents {
    /** The partner agreement is signed. */
    vozavev_sign_success: undefined;
  }
}

/** The contract with the firm that pays out. It is signed before the first withdrawal. */
export const showPartnerAgreement = () =>
  showQuestion(<AgreementIntroducePage />, { name: 'partner_agreement', dim: 0.2, safeArea: false });

function AgreementIntroducePage() {
  const route = useRoute();
  const [isAgreed, setAgreed] = useState(true);
  const confirm = async () => {
    if (!isAgreed) return showToastWidget('请阅读并同意《共享经济合作伙伴协议》');
    const answer = await sign.run();
    if (!answer) return;
    if (answer.errorCode !== 0) return showToastWidget(`签约失败：${answer.errorMsg ?? ''}`);
    announce('vozavev_sign_success');
    route.close();
  };
  return (
    <View
      role="dialog"
      aria-label="共享经济合作伙伴协议"
      style={[s.card, { height: screen.height - screen.top - screen.bottom - w(50) }]}
    >
      <Txt size={18} weight={600} color={colors.ink} style={s.title}>
        共享经济合作伙伴协议
      </Txt>
      <ScrollView style={s.text} contentContainerStyle={s.paragraphs}>
        {paragraphs().map((paragraph) => (
          <Txt key={paragraph} size={14} color={colors.muted} style={s.paragraph}>
            {paragraph}
          </Txt>
        ))}
      </ScrollView>
      <View style={s.bottom}>
        <Tap role="checkbox" aria-checked={isAgreed} onPress={() => setAgreed(!isAgreed)} style={s.agree}>
          <View style={s.box}>{isAgreed && <View style={s.mark} />}</View>
          <Txt size={12} color={colors.muted}>
            已阅读并同意《共享经济合作伙伴协议》
          </Txt>
        </Tap>
        <JhButton text="确定" act={sign} isPale={!isAgreed} width={260} onPressed={() => void confirm()} />
      </View>
      <Tap role="button" aria-label="关闭" onPress={() => route.close()} style={s.close}>
        <Img src="images/agreement_introduce.png" width={55} height={55} style={s.clear} />
      </Tap>
    </View>
  );
}

/** Only certified users can sign. */
const sign = new Act(async () => {
  const me = await meNow('AgreementIntroducePage');
  if (!me) return toastNoAnswer();
  if (isCertified(me)) return activityAction.doVozAvevContract();
  showToastWidget('需要先完成身份认证呦～');
  jumpUtil.jumpToAttestPage({ defalut_page: 1 });
});

const s = sheet({
  card: { width: 351, borderRadius: 16, overflow: 'hidden', backgroundColor: colors.card },
  title: { height: 55, lineHeight: 55, textAlign: 'center' },
  text: { flex: 1 },
  paragraphs: { paddingHorizontal: 26, paddingBottom: 24, gap: 12 },
  paragraph: { lineHeight: 23 },
  bottom: { paddingBottom: 18, alignItems: 'center', borderTopWidth: 0.5, borderColor: colors.line },
  agree: { height: 46, paddingHorizontal: 12, flexDirection: 'row', alignItems: 'center', gap: 8 },
  box: { width: 14, height: 14, padding: 2, borderRadius: 3, borderWidth: 0.8, borderColor: colors.faint },
  mark: { flex: 1, borderRadius: 1.5, backgroundColor: colors.accent },
  close: { position: 'absolute', top: 0, right: 0 },
  clear: { backgroundColor: 'transparent' },
});
