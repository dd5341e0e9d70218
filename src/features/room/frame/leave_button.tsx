import type { ComponentProps } from 'react';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon, type IconName } from '#/base/views/icon';
import { Tap } from '#/base/views/tap';
import { type Acting, ActWords } from '#/components/act_words';
import type { RoomViewProps } from '../feature_views';

interface LeaveButtonProps extends RoomViewProps {
  name?: string;
  /** In place of what usually closes or leaves the room. */
  onPress?: () => void;
}

/** The way out of every room. */
export const LeaveButton = ({ room, name = '离开直播间', onPress }: LeaveButtonProps) => (
  <HeadButton
    name={name}
    icon="x-bold"
    act={room.closing.leaving}
    onPress={onPress ?? (() => room.closing.handleUserCloseRoom())}
  />
);

interface HeadButtonProps
  extends Pick<Acting, 'act'>,
    Pick<ComponentProps<typeof Tap>, 'guard' | 'onPress' | 'aria-expanded'> {
  name: string;
  icon: IconName;
}

/** Stands in the head of a room. */
export const HeadButton = ({ name, icon, act, ...tap }: HeadButtonProps) => (
  <Tap {...tap} role="button" aria-label={name} hitSlop={7} style={s.disc}>
    <ActWords act={act}>
      <Icon name={icon} size={16} color={colors.white} />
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
