import { View } from 'react-native';
import { useBack, useRoute } from '#/base/navigation';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { SoftLight } from '#/components/soft_light';

const passed = {
  picture: 'images/face_verify_success.png',
  title: '认证成功',
  words: '恭喜你,完成了真人认证',
  button: '我知道了',
  colours: { label: colors.ink, ground: colors.ground },
};
const failed = {
  picture: 'images/face_verify_fail.png',
  title: '认证失败',
  words: '认证失败,请重新认证',
  button: '重新认证',
  colours: { label: colors.white, ground: colors.accent },
};

/** What a face check said. Gives true, unless somebody turns back after a failure. */
export default function LoginFaceVerifyResultPage({ isVerified }: { isVerified: boolean }) {
  const route = useRoute();
  const { picture, title, words, button, colours } = isVerified ? passed : failed;
  const leave = () => route.close(isVerified || undefined);
  useBack(leave);
  return (
    <View style={[s.page, { paddingTop: screen.top }]}>
      <SoftLight />
      <View style={s.bar}>
        <Txt size={18} weight={500} color={colors.ink}>
          结果
        </Txt>
        <Tap guard role="button" aria-label="返回" onPress={leave} style={s.back}>
          <Img src="images/friendPage_back.png" width={22} />
        </Tap>
      </View>
      <Img src={picture} width={150} style={s.picture} />
      <Txt size={20} weight={500} color={colors.ink} style={s.title}>
        {title}
      </Txt>
      <Txt size={14} color={colors.faint} style={s.words}>
        {words}
      </Txt>
      <Tap
        sinks
        role="button"
        onPress={() => route.close(true)}
        style={[s.button, { backgroundColor: colours.ground, bottom: w(48) + screen.bottom }]}
      >
        <Txt size={18} weight={500} color={colours.label}>
          {button}
        </Txt>
      </Tap>
    </View>
  );
}

const s = sheet({
  page: { flex: 1, alignItems: 'center', backgroundColor: colors.card },
  bar: { height: 44, alignSelf: 'stretch', alignItems: 'center', justifyContent: 'center' },
  back: { position: 'absolute', left: 0, top: 1, paddingHorizontal: 16, paddingVertical: 10 },
  picture: { marginTop: 60 },
  title: { marginTop: 16 },
  words: { marginTop: 10 },
  button: {
    position: 'absolute',
    width: 240,
    height: 50,
    borderRadius: 25,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
