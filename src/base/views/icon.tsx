import Svg, { Path } from 'react-native-svg';
import { w } from '#/base/screen';
import { colors } from '#/base/theme';
import { iconPaths } from '#/base/views/icon_paths';

export type IconName = keyof typeof iconPaths;

/** An icon of the set in `art/icons.ts`; its size is in design units. */
export function Icon({ name, size = 24, color = colors.ink }: { name: IconName; size?: number; color?: string }) {
  const paths: readonly (readonly [path: string, opacity?: number])[] = iconPaths[name];
  return (
    <Svg width={w(size)} height={w(size)} viewBox="0 0 256 256">
      {paths.map(([path, opacity]) => (
        <Path key={path} d={path} fill={color} opacity={opacity} />
      ))}
    </Svg>
  );
}
