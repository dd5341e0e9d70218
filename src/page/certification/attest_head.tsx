import { View } from 'react-native';
import { emiter } from '#/base/events';
import { useRoute } from '#/base/navigation';
import { screen, sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';

/** The bar of the pages that ask for an identity card. */
export function AttestHead() {
  const route = useRoute();
  const leave = () => {
    emiter.emit('refreshTaskData');
    route.close(true);
  };
  return (
    <View style={{ paddingTop: screen.top }}>
      <View style={s.bar}>
        <Txt size={18} weight={500} color={colors.ink}>
          实名认证
        </Txt>
        <Tap guard role="button" aria-label="返回" onPress={leave} style={s.back}>
          <Img src="images/leading_back.png" width={30} height={30} />
        </Tap>
      </View>
    </View>
  );
}

const s = sheet({
  bar: { height: 44, alignItems: 'center', justifyContent: 'center' },
  back: {
    position: 'absolute',
    left: 0,
    top: 0,
    width: 64,
    height: 44,
    paddingHorizontal: 8,
    justifyContent: 'center',
  },
});
