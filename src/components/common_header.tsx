import type { ReactNode } from 'react';
import { View } from 'react-native';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Txt } from '#/base/views/txt';
import { BackArrow } from '#/components/back_arrow';

interface HeaderProps {
  title?: string;
  /** In place of the title. */
  children?: ReactNode;
  /** In place of closing the page. */
  onBack?: () => void;
  /** A button at the right. */
  action?: ReactNode;
  /** The page is shown in a sheet, below the status bar. */
  isInSheet?: boolean;
}

/** The bar at the top of a plain page: back arrow and title. */
export function CommonHeaderWidget(props: HeaderProps) {
  const { title, children, onBack, action, isInSheet = false } = props;
  return (
    <View style={[s.bar, { paddingTop: isInSheet ? w(5) : screen.top }]}>
      <View style={s.row}>
        <BackArrow onPress={onBack} style={s.back} />
        {children ?? (
          <Txt size={18} weight={600} color={colors.ink} lines={1} style={s.title}>
            {title}
          </Txt>
        )}
        <View style={s.action}>{action}</View>
      </View>
    </View>
  );
}

const s = sheet({
  bar: { alignSelf: 'stretch' },
  row: { flexDirection: 'row', alignItems: 'center', height: 44 },
  back: { width: 64, height: 44, paddingHorizontal: 8, justifyContent: 'center' },
  title: { flex: 1, textAlign: 'center' },
  action: { width: 64, alignItems: 'flex-end' },
});
