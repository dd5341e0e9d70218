import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Tap } from '#/base/views/tap';
import { ActWords } from '#/components/act_words';
import type { RoomViewProps } from '../feature_views';

interface LeaveButtonProps extends RoomViewProps {
  name?: string;
  /** In place of the question whether he wants to leave. */
  onPress?: () => void;
}

/** The way out of every room. */
export const LeaveButton = ({ room, name = '离开直播间', onPress }: LeaveButtonProps) => (
  <Tap
    role="button"
    aria-label={name}
    hitSlop={7}
    onPress={onPress ?? (() => room.closing.handleUserCloseRoom())}
    style={s.disc}
  >
    <ActWords act={room.closing.leaving}>
      <Icon name="x-bold" size={16} color={colors.white} />
    </ActWords>
  </Tap>
);

const s = sheet({
  disc: {
    width: 30,
    height: 30,
    borderRadius: 15,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.shade,
  },
});
