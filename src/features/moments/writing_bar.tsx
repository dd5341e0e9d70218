import { View } from 'react-native';
import { screen, sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { JhButton } from '#/components/jh_button';
import type { Act } from '#/control/act';

interface WritingBarProps {
  title: string;
  onClose: () => void;
  /** The title of the button on the right. The button is pale until `isReady`. */
  done: string;
  isReady: boolean;
  onDone?: () => void;
  act?: Act<[]>;
}

/** The top of a page with something to write or choose. */
export const WritingBar = ({ title, onClose, done, isReady, onDone, act }: WritingBarProps) => (
  <View style={[s.bar, { paddingTop: screen.top, height: w(44) + screen.top }]}>
    <View style={s.side}>
      <Tap guard role="button" aria-label="关闭" onPress={onClose} style={s.close}>
        <Icon name="x-bold" size={20} />
      </Tap>
    </View>
    <Txt size={18} weight={600} color={colors.ink}>
      {title}
    </Txt>
    <View style={[s.side, s.right]}>
      <JhButton text={done} act={act} onPressed={onDone} width={60} isPale={!isReady} size="small" />
    </View>
  </View>
);

const s = sheet({
  bar: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  side: { width: 90, flexDirection: 'row' },
  right: { justifyContent: 'flex-end', paddingRight: 16 },
  close: { width: 52, height: 44, alignItems: 'center', justifyContent: 'center' },
});
