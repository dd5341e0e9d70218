import { Pressable, StyleSheet, View } from 'react-native';
import { useBack } from '#/base/navigation';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon, type IconName } from '#/base/views/icon';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';

export interface MenuChoice {
  title: string;
  icon?: IconName;
  choose: () => unknown;
}

interface DropMenuProps {
  choices: readonly MenuChoice[];
  /** In points: the lower edge of the bar from which it drops. */
  top: number;
  /** After a choice, a tap beside it, and the back key. */
  close: () => void;
  onTapBeside?: () => void;
}

/** What else can be done on a page, below the button at its upper right corner. */
export function DropMenu({ choices, top, close, onTapBeside }: DropMenuProps) {
  useBack(() => {
    close();
    return true;
  });
  const tapBeside = () => {
    close();
    onTapBeside?.();
  };
  return (
    <View style={StyleSheet.absoluteFill}>
      <Pressable aria-label="关闭菜单" onPress={tapBeside} style={[StyleSheet.absoluteFill, s.shade]} />
      <View role="menu" style={[s.card, { top }]}>
        {choices.map(({ title, icon, choose }) => (
          <Tap
            key={title}
            guard
            role="menuitem"
            onPress={() => {
              close();
              void choose();
            }}
            style={s.choice}
          >
            {icon && <Icon name={icon} size={16} color={colors.white} />}
            <Txt size={14} weight={500} color={colors.white}>
              {title}
            </Txt>
          </Tap>
        ))}
      </View>
    </View>
  );
}

const s = sheet({
  shade: { cursor: 'auto', backgroundColor: colors.shade },
  card: {
    position: 'absolute',
    right: 10,
    minWidth: 112,
    borderRadius: 12,
    overflow: 'hidden',
    backgroundColor: colors.dusk,
  },
  choice: {
    height: 48,
    paddingHorizontal: 16,
    flexDirection: 'row',
    gap: 8,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
