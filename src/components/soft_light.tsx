import { sheet } from '#/base/screen';
import { gradients } from '#/base/theme';
import { Gradient } from '#/base/views/gradient';

/** The light that falls on a page from above. */
export const SoftLight = () => <Gradient colors={gradients.sky} direction="down" style={s.light} />;

const s = sheet({ light: { position: 'absolute', left: 0, right: 0, top: 0, height: 320, pointerEvents: 'none' } });
