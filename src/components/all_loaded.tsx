import { colors } from '#/base/theme';
import { Txt } from '#/base/views/txt';

/** Below the last row of a list. */
export const AllLoaded = () => (
  <Txt size={12} color={colors.faint} style={{ textAlign: 'center' }}>
    已加载全部
  </Txt>
);
