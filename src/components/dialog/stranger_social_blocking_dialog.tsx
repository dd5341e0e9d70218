import { View } from 'react-native';
import { nav, toPage, useRoute } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { JhButton } from '#/components/jh_button';
import { showQuestion } from '#/utils/dialog_util';
import { Card, Words } from './card';

/** Where a refused user mends what was missing, by the code of the answer. */
const REMEDIES: Record<number, (() => unknown) | undefined> = {
  900: () => nav.push('/personal/edit'),
  901: toPage('/personal/authentication'),
};

/** Says why the server refused a like, a comment or a moment, and leads to what the user has to complete first. */
export const showStrangerSocialBlockingDialog = (code: number, message: string) =>
  showQuestion(<StrangerSocialBlockingDialog code={code} message={message} />);

function StrangerSocialBlockingDialog({ code, message }: { code: number; message: string }) {
  const route = useRoute();
  const remedy = REMEDIES[code];
  const confirm = () => {
    route.close();
    remedy?.();
  };
  return (
    <Card width={320}>
      <View style={s.content}>
        <Img src="images/blind_improve_information.png" width={163} height={155} fit="fill" />
        <Txt size={20} weight={600} color={colors.ink} style={s.title}>
          完善个人资料
        </Txt>
        <Words color={colors.faint} style={s.message}>
          {message}
        </Words>
        <JhButton text={remedy ? '去完善' : '知道了'} onPressed={confirm} width={260} />
      </View>
      <Tap guard accessibilityLabel="关闭" onPress={() => route.close()} style={s.close}>
        <Icon name="x-bold" size={24} color={colors.faint} />
      </Tap>
    </Card>
  );
}

const s = sheet({
  content: { minHeight: 398, paddingTop: 28, paddingBottom: 20, alignItems: 'center' },
  title: { marginTop: 18 },
  message: { flexGrow: 1, marginTop: 10, marginBottom: 20, marginHorizontal: 24 },
  close: {
    position: 'absolute',
    right: 0,
    top: 0,
    width: 46,
    height: 46,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
