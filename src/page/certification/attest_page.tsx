import { View } from 'react-native';
import { useModel } from '#/base/controller';
import { useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import { ActWords } from '#/components/act_words';
import { JhButton } from '#/components/jh_button';
import { SoftLight } from '#/components/soft_light';
import { AttestHead } from './attest_head';
import { AttestState } from './attest_state';

interface AttestPageProps {
  /** 1: he reads first what it is for. */
  defaultPage: number;
}

/** Leads to the form for an identity card, with what the server knows of it. */
export default function AttestPage({ defaultPage }: AttestPageProps) {
  const route = useRoute();
  const s = useModel(() => new AttestState(route, defaultPage !== 1));
  return (
    <View style={styles.page}>
      <SoftLight />
      <AttestHead />
      {s.isPassing ? (
        <View style={styles.waiting}>
          <ActWords act={s.goOn} color={colors.accentSoft}>
            {null}
          </ActWords>
        </View>
      ) : (
        <View style={styles.content}>
          <Img src="images/attest_shield.png" width={220} height={170} />
          <Txt size={18} weight={600} color={colors.ink} style={styles.reason}>
            根据相关法规，提现前需要实名认证
          </Txt>
          <Txt size={14} color={colors.faint}>
            认证信息会严格保密
          </Txt>
          <JhButton text="去认证" act={s.goOn} onPressed={() => void s.goOn.run()} width={260} style={styles.button} />
        </View>
      )}
    </View>
  );
}

const styles = sheet({
  page: { flex: 1, backgroundColor: colors.ground },
  waiting: { flex: 1, alignItems: 'center', justifyContent: 'center', paddingBottom: 120 },
  content: { alignItems: 'center', paddingTop: 56, paddingHorizontal: 36 },
  reason: { marginTop: 24, marginBottom: 10 },
  button: { marginTop: 48 },
});
