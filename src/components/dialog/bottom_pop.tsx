import { ActivityIndicator, ScrollView, View } from 'react-native';
import { nav, type Route, type SheetLook, showSheet, useRoute } from '#/base/navigation';
import { screen, sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Panel } from '#/base/views/panel';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import type { TextLook } from './card';

/** One of the choices. */
export interface ButtonItem {
  title: string;
  textStyle?: TextLook;
  /** Without one, a tap closes the sheet; with one, the sheet stays until the callback closes it. */
  callback?: (sheet: Route) => void;
}

interface BottomPopProps {
  title?: string;
  /** A line under the title. */
  tips?: string;
  /** Undefined while they load: a spinner stands in their place. */
  items?: readonly ButtonItem[];
  /** Closes the sheet once an item's callback has run; otherwise the callback does. */
  popAfterTap?: boolean;
}

/** Offers choices at the lower edge, and tells the title of the one that closed the sheet. */
export const showBottomPop = (props: BottomPopProps, look?: SheetLook) =>
  showSheet<string>(<BottomPop {...props} />, { full: true, ...look });

export function BottomPop({ title, tips, items, popAfterTap }: BottomPopProps) {
  const route = useRoute();
  const choose = (item: ButtonItem) => {
    if (!item.callback) return void route.close(item.title);
    item.callback(route);
    if (popAfterTap) nav.remove(route);
  };
  return (
    <Panel style={s.panel}>
      {tips !== undefined && (
        <View style={s.head}>
          {title !== undefined && (
            <Txt size={18} weight={500} color={colors.ink}>
              {title}
            </Txt>
          )}
          <Txt size={14} weight={500} color={colors.faint} style={s.tips}>
            {tips}
          </Txt>
        </View>
      )}
      <ScrollView style={s.items} bounces={false}>
        {!items && <ActivityIndicator color={colors.accentSoft} style={s.waiting} />}
        {items?.map((item, i) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: two can read alike
          <Tap key={i} guard role="button" onPress={() => choose(item)} style={s.item}>
            <Txt size={16} color={colors.ink} {...item.textStyle}>
              {item.title}
            </Txt>
          </Tap>
        ))}
      </ScrollView>
      <View style={s.band} />
      <Tap guard role="button" onPress={() => route.close()} style={s.cancel}>
        <Txt size={16} color={colors.ink}>
          取消
        </Txt>
      </Tap>
    </Panel>
  );
}

const s = {
  ...sheet({
    head: { paddingVertical: 20, paddingHorizontal: 24, alignItems: 'center' },
    tips: { marginTop: 5, textAlign: 'center' },
    waiting: { height: 165 },
    items: { flexGrow: 0, flexShrink: 1 },
    item: {
      height: 55,
      alignItems: 'center',
      justifyContent: 'center',
      borderTopWidth: 0.5,
      borderColor: colors.line,
    },
    band: { height: 7, backgroundColor: colors.ground },
    cancel: { paddingVertical: 16, alignItems: 'center' },
  }),
  panel: { flexShrink: 1, maxHeight: screen.height * 0.85 } as const,
};
