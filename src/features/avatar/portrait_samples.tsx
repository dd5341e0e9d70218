import { sheet } from '#/base/screen';
import { Img } from '#/base/views/img';
import { Dadavav } from '#/model/dadavav';
import { Gender } from '#/model/gender';

/** Which portraits will do, shown with somebody of the user's own kind. */
export function PortraitSamples() {
  const isMale = Dadavav.instance.currentLogonUser?.gender === Gender.male;
  return <Img src={`images/avatar_sample${isMale ? '_male' : ''}.png`} width={327} height={112} style={s.clear} />;
}

const s = sheet({ clear: { backgroundColor: 'transparent' } });
