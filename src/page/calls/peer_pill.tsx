import { View } from 'react-native';
import { useModel, useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { ActWords } from '#/components/act_words';
import type { Act } from '#/control/act';
import { PeerRelation } from '#/features/calls/room/peer_relation';
import { PillPortrait } from '#/features/room/frame/host_pill';
import type { RoomLayerProps } from '#/features/room/frame/layers';
import { showUserModal } from '#/features/user_card/show_user_modal';
import type { UserInfo } from '#/model/user';
import { maxLength } from '#/utils/common_util';

/** The other one, with a button to follow or to become close friends. */
export function PeerPill({ room }: RoomLayerProps) {
  const { call } = room;
  const relation = useModel(() => new PeerRelation(room));
  useRedraw(room.onLiveUsersController);
  useRedraw(call?.peerSeat);
  useRedraw(relation);
  const peer = call?.peer;
  if (!peer) return null;
  const { isFollowed, isCloseFriend } = relation;
  const nick = peer.nick ?? '';
  const toCard = () => showUserModal(peer, room.roomInfo, { fromPage: 'company_room' });
  return (
    <Tap aria-label={nick} hitSlop={4} onPress={toCard} style={s.pill}>
      <PillPortrait src={peer.portrait} isMuted={call.peerSeat?.onLiveUser?.muted} />
      <View style={s.words}>
        <Txt size={14} weight={600} color={colors.white} lines={1}>
          {isFollowed && isCloseFriend ? nick : maxLength(nick, 8)}
        </Txt>
        <Txt size={10} color={colors.pale} lines={1}>
          {peer.id}
        </Txt>
      </View>
      {room.role !== 'audience' && <Offer relation={relation} peer={peer} />}
    </Tap>
  );
}

function Offer({ relation, peer }: { relation: PeerRelation; peer: UserInfo }) {
  const { isFollowed, isCloseFriend, following } = relation;
  if (!isFollowed) return <Button name="关注" act={following} onPress={() => void following.run(peer)} />;
  if (!isCloseFriend) return <Button name="加密友" onPress={() => void relation.addFriends(peer)} />;
  return null;
}

const Button = ({ name, act, onPress }: { name: string; act?: Act<[UserInfo]>; onPress: () => void }) => (
  <Tap sinks guard="own" role="button" hitSlop={8} onPress={onPress} style={s.button}>
    <ActWords act={act} color={PINK}>
      <Txt size={12} weight={500} color={PINK}>
        {name}
      </Txt>
    </ActWords>
  </Tap>
);

const PINK = colors.accent;
const s = sheet({
  pill: {
    height: 35,
    minWidth: 100,
    maxWidth: 190,
    paddingLeft: 1.5,
    paddingRight: 5,
    borderRadius: 17.5,
    flexDirection: 'row',
    alignItems: 'center',
    backgroundColor: colors.shade,
  },
  words: { flexShrink: 1, marginLeft: 5, marginRight: 8, gap: 1 },
  button: {
    width: 45.5,
    height: 26.5,
    borderRadius: 16.5,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.card,
  },
});
