import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import { ActWords } from '#/components/act_words';
import { JhButton } from '#/components/jh_button';
import { SoftLight } from '#/components/soft_light';
import { Act } from '#/control/act';
import { AttestHead } from './attest_head';
import { openIdCardForm } from './open_id_card_form';

/** Leads to the form for an identity card: at once, or with `defaultPage` 1 after an introduction. */
export default function AttestPage({ defaultPage }: { defaultPage: number }) {
  const hasIntroduction = defaultPage === 1;
  const [goOn] = useState(() => new Act(openIdCardForm));
  useEffect(() => {
    if (!hasIntroduction) void goOn.run();
  }, [hasIntroduction, goOn]);
  return (
    <View style={s.page}>
      <SoftLight />
      <AttestHead />
      {hasIntroduction ? (
        <View style={s.content}>
          <Img src="images/attest_shield.png" width={220} height={170} />
          <Txt size={18} weight={600} color={colors.ink} style={s.reason}>
            根据相关法规，提现前需要实名认证
          </Txt>
          <Txt size={14} color={colors.faint}>
            认证信息会严格保密
          </Txt>
          <JhButton text="去认证" act={goOn} onPressed={() => void goOn.run()} width={260} style={s.button} />
        </View>
      ) : (
        <View style={s.waiting}>
          <ActWords act={goOn} color={colors.accentSoft}>
            {null}
          </ActWords>
        </View>
      )}
    </View>
  );
}

const s = sheet({
  page: { flex: 1, backgroundColor: colors.ground },
  waiting: { flex: 1, alignItems: 'center', justifyContent: 'center', paddingBottom: 120 },
  content: { alignItems: 'center', paddingTop: 56, paddingHorizontal: 36 },
  reason: { marginTop: 24, marginBottom: 10 },
  button: { marginTop: 48 },
});
