import { View } from 'react-native';
import { nav, useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { CloseMark } from '#/components/close_mark';
import { Card } from '#/components/dialog/card';
import { JhButton } from '#/components/jh_button';
import { jverifyPreLogin } from '#/features/login/jverify_pre_login';
import { showQuestion } from '#/utils/dialog_util';
import type { Consent } from './consent';

export const openTerms = () => void nav.push('/terms');
export const openPrivacy = () => void nav.push('/privacy');
export const openCarrierTerms = () => void nav.push('/opr_protocal');

/** True: agreed, false: refused, undefined: closed with the back key. */
export const showConsentDialog = (consent: Consent) => showQuestion<boolean>(<ConsentDialog consent={consent} />);

function ConsentDialog({ consent: { deferConsent, page } }: { consent: Consent }) {
  const route = useRoute();
  const { oprProtocal } = jverifyPreLogin;
  return (
    <>
      <Card>
        <View style={s.content}>
          <Txt size={18} weight={600} color={colors.ink}>
            温馨提示
          </Txt>
          <Txt size={14} color={colors.muted} style={s.words}>
            欢迎使用{page.isNewDesign ? '' : '同城'}暖柚APP，请您充分阅读并理解
            <Document name="用户协议" open={openTerms} />和<Document name="隐私政策" open={openPrivacy} />
            {!!oprProtocal && '及'}
            {!!oprProtocal && <Document name={oprProtocal} open={openCarrierTerms} />}
          </Txt>
          <JhButton text="已阅读并同意" onPressed={() => route.close(true)} width={260} />
          {deferConsent && (
            <Tap role="button" onPress={() => route.close(false)} style={s.refuse}>
              <Txt size={16} color={colors.faint}>
                不同意
              </Txt>
            </Tap>
          )}
        </View>
      </Card>
      {!deferConsent && (
        <Tap role="button" aria-label="关闭" onPress={() => route.close(false)} style={s.close}>
          <CloseMark on="page" />
        </Tap>
      )}
    </>
  );
}

/** Opens above the dialog, which is still there when the user comes back. */
const Document = ({ name, open }: { name: string; open: () => void }) => (
  <Txt role="link" color={colors.link} onPress={open}>
    《{name}》
  </Txt>
);

const s = sheet({
  content: { alignItems: 'center', paddingTop: 26, paddingHorizontal: 25, paddingBottom: 26 },
  words: { marginTop: 16, marginBottom: 24, lineHeight: 23, alignSelf: 'stretch' },
  refuse: { marginTop: 6, marginBottom: -10, paddingVertical: 10, paddingHorizontal: 40 },
  close: { marginTop: 24 },
});
