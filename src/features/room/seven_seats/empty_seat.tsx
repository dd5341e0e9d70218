import { View } from 'react-native';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { ActWords } from '#/components/act_words';
import type { RoomViewProps } from '../feature_views';
import { askForMic } from '../mic/ask_for_mic';
import { fillSeat } from '../seats/fill_seat';

export const EmptySeat = ({ room }: RoomViewProps) => (
  <Tap guard role="button" onPress={() => fillSeat(room)} style={s.seat}>
    <View style={s.round}>
      <Icon name="plus-bold" size={18} color={colors.pale} />
    </View>
    <ActWords act={askForMic} to={room}>
      <Txt size={12} weight={500} color={colors.pale}>
        {room.isOwner ? '邀请上麦' : '申请上麦'}
      </Txt>
    </ActWords>
  </Tap>
);

const s = sheet({
  seat: {
    position: 'absolute',
    left: 0,
    top: 0,
    right: 0,
    bottom: 0,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
  },
  round: {
    width: 42,
    height: 42,
    borderRadius: 21,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.glass,
  },
});
