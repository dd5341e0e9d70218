import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { tags } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Txt } from '#/base/views/txt';
import { Dadavav } from '#/model/dadavav';
import type { Group } from '#/model/group';

/** Where a club is at home. */
export function ClubPlace({ club }: { club: Group }) {
  const place = placeOf(club);
  if (!place) return null;
  return (
    <View style={s.place}>
      <Icon name="map-pin-fill" size={9} color={tags.plain.ink} />
      <Txt size={10} color={tags.plain.ink} lines={1}>
        {place}
      </Txt>
    </View>
  );
}

/** Without a place of its own: its owner's province, or the city if the user lives in the same one. */
function placeOf({ location, owner }: Group): string {
  if (location) return location;
  const home = owner?.location ?? '';
  const [province = '', city = '', ...rest] = home.split('·');
  const isNeighbour = home === Dadavav.instance.currentLogonUser?.location;
  return isNeighbour && city && !rest.length ? city : province;
}

const s = sheet({
  place: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    gap: 2,
    height: 16,
    marginTop: 2,
    paddingLeft: 4,
    paddingRight: 6,
    borderRadius: 8,
    backgroundColor: tags.plain.ground,
  },
});
