import { useState } from 'react';
import { useRedraw } from '#/base/controller';
import { sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Svga } from '#/base/views/svga';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { type Acting, ActWords } from '#/components/act_words';
import { isMe } from '#/model/dadavav';
import type { LiveRoomOnLiveUser } from '#/model/on_live_user';
import type { UserInfo } from '#/model/user';
import { showAddFriend } from '../add_friend';
import type { RoomOnLiveItemController } from '../people/on_live_item';
import type { RoomController } from '../room_controller';
import { TrackConvertPrivate } from '../track_convert_private';
import { QuickGift } from './quick_gift';
import { offerAt, type SeatOffer } from './seat_offers';

/** Gives a heart with a tap. */
export function QuickGiftBtn({ room, user }: { room: RoomController; user: UserInfo }) {
  const [gift] = useState(() => QuickGift.for(room));
  if (isMe(user.id)) return null;
  const acting = { act: gift.sending, to: user.id };
  return <RoundButton {...acting} name={`送给${user.nick}`} picture="bixin" onPress={() => gift.send(user)} />;
}

/** The host takes a guest off the mic. */
export function KickOffUserBtn({ room, user }: { room: RoomController; user: LiveRoomOnLiveUser }) {
  const { sayLove, moderation } = room;
  if (!room.isOwner || user.publisher?.id === room.roomInfo.creatorId) return null;
  return (
    <RoundButton
      name={`请${user.publisher?.nick}下麦`}
      picture="live_room_kick_off_user"
      onPress={() => (sayLove.isRunning ? sayLove : moderation).showHostKickGuestOffLiveAlertDialog(user)}
    />
  );
}

/** The next offer for a guest on the mic. */
export function AddFriendBtn({ room, seat }: { room: RoomController; seat: RoomOnLiveItemController }) {
  useRedraw(seat);
  const user = seat.onLiveUser?.publisher;
  const offer = offerAt(seat, room);
  const accept = user && offer && actionFor(offer, room, seat, user);
  if (!accept) return null;
  if (offer === 'gift') return <RoundButton name={`送礼物给${user.nick}`} picture="gift" onPress={accept} />;
  const { words, color, movie } = LOOKS[offer];
  return (
    <Tap sinks guard role="button" onPress={accept} style={[s.pill, movie && s.clear]}>
      {movie && <Svga src={movie} style={s.movie} />}
      <Txt size={10} weight={600} color={color}>
        {words}
      </Txt>
    </Tap>
  );
}

interface Look {
  words: string;
  color: string;
  /** In place of the white ground. */
  movie?: string;
}

const date = {
  words: '去约会',
  color: colors.white,
  movie: 'images/company_room_convert_btn_icon.svga',
};
const LOOKS: Record<Exclude<SeatOffer, 'gift'>, Look> = {
  company: date,
  carry: date,
  friend: { words: '加密友', color: colors.accent },
  private: { words: '去专属', color: colors.amber },
};

function actionFor(offer: SeatOffer, room: RoomController, seat: RoomOnLiveItemController, user: UserInfo) {
  switch (offer) {
    case 'company':
      return () => room.convertCompanyController.onConvertCompanyRoomBtnTap(seat);
    case 'carry':
      return () => room.carryLiveUserToCompanyController.onCarryToCompanyRoomBtnTap(seat);
    case 'friend':
      return () => showAddFriend(user, room);
    case 'private':
      return () => {
        void room.convertPrivateController.handleConvertPrivateBtnTap({ targetUser: user });
        TrackConvertPrivate.trackOnAppointmentClick();
      };
    case 'gift':
      return () => room.gifts.handleOpenGiftWallToSendGiftToUser(user);
  }
}

interface RoundButtonProps extends Acting {
  name: string;
  picture: string;
  onPress: () => void;
}

const RoundButton = ({ name, picture, onPress, ...acting }: RoundButtonProps) => (
  <Tap sinks role="button" aria-label={name} hitSlop={4} onPress={onPress} style={s.round}>
    <ActWords {...acting}>
      <Img src={`images/${picture}.png`} width={30} height={30} style={s.clear} />
    </ActWords>
  </Tap>
);

const s = sheet({
  round: { width: 30, height: 30, borderRadius: 15, backgroundColor: colors.shade },
  clear: { backgroundColor: 'transparent' },
  pill: {
    width: 44,
    height: 22,
    borderRadius: 11,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.card,
  },
  movie: { position: 'absolute', left: 0, top: 0, width: 44, height: 22 },
});
