import type { ReactNode } from 'react';
import { View } from 'react-native';
import { sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';

interface NoDataProps {
  text?: string;
  /** A second, smaller line. */
  hint?: string;
  picture?: string;
  /** Room above it. */
  top?: number;
  /** A button to get out of the emptiness. */
  children?: ReactNode;
}

/** What a list shows when there is nothing in it. */
export function NoData({
  text = '暂无数据',
  hint,
  picture = 'images/chart_list_blank.png',
  top = 125,
  children,
}: NoDataProps) {
  return (
    <View style={[s.whole, { paddingTop: w(top) }]}>
      <Img src={picture} width={141} height={141} fit="contain" />
      <Txt size={14} color={colors.muted} style={s.text}>
        {text}
      </Txt>
      {hint && (
        <Txt size={12} color={colors.faint} style={s.hint}>
          {hint}
        </Txt>
      )}
      {children && <View style={s.below}>{children}</View>}
    </View>
  );
}

const s = sheet({
  whole: { alignItems: 'center', paddingHorizontal: 40 },
  text: { marginTop: 14, textAlign: 'center' },
  hint: { marginTop: 6, textAlign: 'center' },
  below: { marginTop: 40 },
});
