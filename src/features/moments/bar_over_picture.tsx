import { type ReactNode, useState } from 'react';
import { View } from 'react-native';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Txt } from '#/base/views/txt';
import { BackArrow } from '#/components/back_arrow';

/** Scrolled this far, the picture is out of sight. */
const PICTURE = 150;

/** Whether a list has been scrolled beyond the picture at its top. */
export function usePicturePassed() {
  const [isPassed, setPassed] = useState(false);
  return { isPassed, onScroll: (offset: number) => setPassed(offset > w(PICTURE)) };
}

interface BarOverPictureProps {
  title?: string;
  /** White with a title. Otherwise transparent, over the picture. */
  isSolid: boolean;
  /** A button on the right. */
  action?: ReactNode;
}

export function BarOverPicture({ title, isSolid, action }: BarOverPictureProps) {
  return (
    <View style={[s.bar, isSolid && s.solid, { paddingTop: screen.top, height: w(44) + screen.top }]}>
      <BackArrow isWhite={!isSolid} style={s.side} />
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
