import { sheet } from '#/base/screen';
import { Gradient } from '#/base/views/gradient';

/** The light that falls on a white page from above. */
export const SoftLight = () => <Gradient colors={['#ffe3ec', '#faf1fc', '#ffffff']} direction="down" style={s.light} />;

const s = sheet({ light: { position: 'absolute', left: 0, right: 0, top: 0, height: 320, pointerEvents: 'none' } });
