import { View } from 'react-native';
import { useBack, useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import { CommonHeaderWidget } from '#/components/common_header';
import { JhButton } from '#/components/jh_button';
import { PageFoot } from '#/components/page_foot';
import { SoftLight } from '#/components/soft_light';

const passed = {
  picture: 'images/face_verify_success.png',
  title: '认证成功',
  words: '恭喜你,完成了真人认证',
  button: '我知道了',
};
const failed = {
  picture: 'images/face_verify_fail.png',
  title: '认证失败',
  words: '认证失败,请重新认证',
  button: '重新认证',
};

/** The outcome of a face check. Closes with true, after a failure only by its button. */
export default function LoginFaceVerifyResultPage({ isVerified }: { isVerified: boolean }) {
  const route = useRoute();
  const { picture, title, words, button } = isVerified ? passed : failed;
  const leave = () => route.close(isVerified || undefined);
  useBack(leave);
  return (
    <View style={s.page}>
      <SoftLight />
      <CommonHeaderWidget title="结果" onBack={leave} />
      <View style={s.result}>
        <Img src={picture} width={150} style={s.picture} />
        <Txt size={20} weight={600} color={colors.ink}>
          {title}
        </Txt>
        <Txt size={14} color={colors.faint}>
          {words}
        </Txt>
      </View>
      <PageFoot>
        <JhButton guard text={button} width={260} onPressed={() => route.close(true)} />
      </PageFoot>
    </View>
  );
}

const s = sheet({
  page: { flex: 1, backgroundColor: colors.card },
  result: { flex: 1, alignItems: 'center', paddingTop: 60, gap: 10 },
  picture: { marginBottom: 6 },
});
