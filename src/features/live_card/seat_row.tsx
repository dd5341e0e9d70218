import { View } from 'react-native';
import { sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import type { JoinLiveUser } from '#/model/join_live_user';

interface SeatRowProps {
  guests: readonly JoinLiveUser[];
  size: number;
  /** From one portrait to the next: less than `size`, so that they overlap. */
  step: number;
  /** The first portrait lies on top, not the last. */
  isFirstOnTop?: boolean;
}

/** The guests of a room for many, or three free seats. */
export function SeatRow({ guests, size, step, isFirstOnTop = false }: SeatRowProps) {
  const seats = guests.length ? guests : FREE;
  return (
    <View style={s.row}>
      {seats.map((guest, i) => (
        <View
          key={guest?.id ?? i}
          style={{ marginLeft: i ? w(step - size) : 0, zIndex: isFirstOnTop ? seats.length - i : i }}
        >
          {guest ? (
            <Img
              src={guest.portrait}
              width={size}
              height={size}
              radius={size / 2}
              placeholder={NOBODY}
              style={s.ring}
            />
          ) : (
            <Img src="images/seven_room_empty.png" width={size} height={size} />
          )}
        </View>
      ))}
    </View>
  );
}

const FREE = Array<undefined>(3).fill(undefined);
const NOBODY = 'images/avatar_default.png';

const s = sheet({
  row: { flexDirection: 'row' },
  ring: { borderWidth: 1, borderColor: colors.white },
});
