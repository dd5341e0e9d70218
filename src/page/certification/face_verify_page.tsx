import { View } from 'react-native';
import { useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import { CommonHeaderWidget } from '#/components/common_header';
import { JhButton } from '#/components/jh_button';
import { PageFoot } from '#/components/page_foot';
import { startFaceCheck } from '#/features/certification/certify_face';

/** Invites the user to a face check. */
export default function FaceVerifyPage() {
  const route = useRoute();
  const begin = () => {
    startFaceCheck();
    route.close();
  };
  return (
    <View style={s.page}>
      <CommonHeaderWidget title="真人认证" />
      <View style={s.content}>
        <Img src="images/face_verify_banner.png" width={343} height={200} />
        <Txt size={16} color={colors.ink} style={s.words}>
          同城暖柚邀请你参加“真人认证”!只需三秒,完成真人认证,即可获得同城暖柚官方认证的“认证徽章”相亲.
        </Txt>
        <Txt size={16} color={colors.link} style={s.words}>
          听说完成认证的,都找到对象了~
        </Txt>
      </View>
      <PageFoot>
        <JhButton text="我要认证" width={260} onPressed={begin} />
      </PageFoot>
    </View>
  );
}

const s = sheet({
  page: { flex: 1, backgroundColor: colors.card },
  content: { flex: 1, paddingTop: 12, paddingHorizontal: 16 },
  words: { marginTop: 18, lineHeight: 25 },
});
