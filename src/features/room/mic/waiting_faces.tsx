import { View } from 'react-native';
import { sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import type { UserInfo } from '#/model/user';

/** By how many faces there are, in design units. `whole`: the width of all together. */
const LOOKS = [
  { whole: 0, size: 0, ring: 0 },
  { whole: 30, size: 30, ring: 1 },
  { whole: 40, size: 30, ring: 1 },
  { whole: 46, size: 22, ring: 2 },
] as const;

/** The first three who wait for the mic; the first one is on top. */
export function WaitingFaces({ users }: { users: readonly UserInfo[] }) {
  const shown = users.slice(0, 3);
  const { whole, size, ring } = LOOKS[shown.length] ?? LOOKS[0];
  const step = (whole - size) / Math.max(1, shown.length - 1);
  return (
    <View style={{ width: w(whole), height: w(size) }}>
      {shown
        .map((user, i) => (
          <View key={user.id} style={[s.face, { left: w(step * i), padding: w(ring), borderRadius: w(size / 2) }]}>
            <Img
              src={user.portrait}
              width={size - 2 * ring}
              height={size - 2 * ring}
              radius={size / 2}
              placeholder="images/avatar_default.png"
            />
          </View>
        ))
        .reverse()}
    </View>
  );
}

const s = sheet({ face: { position: 'absolute', top: 0, backgroundColor: colors.card } });
