import { useState } from 'react';
import { View } from 'react-native';
import { useRedrawAt } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Txt } from '#/base/views/txt';
import { BottomBarShowStyleManager as style } from '#/control/config/bottom_bar_style';
import { Dadavav } from '#/model/dadavav';
import { SvgaPlayerWidget } from './animation/svga_player_widget';

const NAMES = { one: 'quelvar', two: 'live', three: 'reward', four: 'social', five: 'attention', six: 'mine' };

export type HomeTabId = keyof typeof NAMES;

interface IconProps {
  tabId: HomeTabId;
  isSelected: boolean;
}

interface BottomNavBarItemProps extends IconProps {
  title: string;
  /** The user has tapped the bar before: a tab's icon moves once when it is chosen. */
  isTapped: boolean;
}

/** A tab of the home page: its icon, or the user's portrait, over a title. */
export const BottomNavBarItem = ({ title, tabId, isSelected, isTapped }: BottomNavBarItemProps) => (
  <View style={s.item}>
    <Icon key={String(isSelected)} tabId={tabId} isSelected={isSelected} moves={isSelected && isTapped} />
    {/* Preloads the other icon, so that a tap shows it at once. */}
    <View style={s.waiting}>{tabId !== 'six' && <Still tabId={tabId} isSelected={!isSelected} />}</View>
    <Txt size={10} color={isSelected ? colors.accent : colors.ink} style={s.title}>
      {title}
    </Txt>
  </View>
);

/** `moves`: plays the tab's animation once before the icon. If it can't be loaded, the icon just stays. */
function Icon({ moves, ...props }: IconProps & { moves: boolean }) {
  const [movie, setMovie] = useState<'due' | 'on' | 'over'>(moves ? 'due' : 'over');
  const { tabId } = props;
  const svga = style.isNormalStyle ? `images/new_index_tab_${NAMES[tabId]}.svga` : style.svgaUrlWithTabId(tabId);
  return (
    <View style={s.icon}>
      <View style={movie === 'on' && s.unseen}>{tabId === 'six' ? <Mine {...props} /> : <Still {...props} />}</View>
      {movie !== 'over' && svga !== '' && (
        <View style={s.movie}>
          <SvgaPlayerWidget
            assetPath={svga}
            playOnce
            onStart={() => setMovie('on')}
            onComplete={() => setMovie('over')}
          />
        </View>
      )}
    </View>
  );
}

/** The icon from the configuration, or the app's own, which is also shown while the other one loads. */
function Still({ tabId, isSelected }: IconProps) {
  const own = `images/new_index_tab_${isSelected ? 'select_' : ''}${NAMES[tabId]}.png`;
  const told = isSelected ? style.selectUrlWithTabId(tabId) : style.normalUrlWithTabId(tabId);
  return <Img src={told || own} placeholder={told && own} width={28} height={28} fit="fill" style={s.clear} />;
}

function Mine({ isSelected }: IconProps) {
  useRedrawAt('current_user_info.update');
  const told = isSelected ? '' : style.normalUrlWithTabId('six');
  if (told) return <Img src={told} width={28} height={28} fit="fill" style={s.clear} />;
  return (
    <View style={[s.ring, isSelected && s.chosen]}>
      <Img
        src={Dadavav.instance.currentLogonUser?.portrait}
        placeholder="images/avatar_default.png"
        width={22}
        height={22}
        radius={11}
      />
    </View>
  );
}

const s = sheet({
  item: { height: 50, alignItems: 'center', justifyContent: 'center' },
  icon: { width: 28, height: 28 },
  clear: { backgroundColor: 'transparent' },
  unseen: { opacity: 0 },
  waiting: { position: 'absolute', opacity: 0, pointerEvents: 'none' },
  movie: { position: 'absolute', left: 0, top: 0, width: 28, height: 28 },
  ring: { width: 24, height: 24, margin: 2, borderRadius: 12, borderWidth: 1, borderColor: colors.white },
  chosen: { borderColor: colors.accent },
  title: { letterSpacing: 0.5 },
});
