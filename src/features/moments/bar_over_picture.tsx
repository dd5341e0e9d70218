import { type ReactNode, useState } from 'react';
import { View } from 'react-native';
import { useRoute } from '#/base/navigation';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';

/** From here on the picture is out of sight. */
const PICTURE = 150;

/** Whether a list has been scrolled beyond the picture at its top. */
export function usePicturePassed() {
  const [isPassed, setPassed] = useState(false);
  return { isPassed, onScroll: (offset: number) => setPassed(offset > w(PICTURE)) };
}

interface BarOverPictureProps {
  title?: string;
  /** It lets the picture through, without a title, until then. */
  isSolid: boolean;
  /** At the right. */
  action?: ReactNode;
}

export function BarOverPicture({ title, isSolid, action }: BarOverPictureProps) {
  const route = useRoute();
  return (
    <View style={[s.bar, isSolid && s.solid, { paddingTop: screen.top, height: w(44) + screen.top }]}>
      <Tap guard role="button" aria-label="返回" onPress={() => route.close()} style={s.side}>
        <Img src={`images/leading_back${isSolid ? '' : '_white'}.png`} width={30} height={30} />
      </Tap>
      <Txt size={18} weight={500} color={colors.ink} lines={1} style={s.title}>
        {isSolid && title}
      </Txt>
      <View style={s.side}>{action}</View>
    </View>
  );
}

const s = sheet({
  bar: {
    position: 'absolute',
    left: 0,
    top: 0,
    right: 0,
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: 5,
  },
  solid: { backgroundColor: colors.white, borderBottomWidth: 0.5, borderBottomColor: colors.line },
  side: { width: 46, height: 44, alignItems: 'center', justifyContent: 'center' },
  title: { flex: 1, textAlign: 'center' },
});
