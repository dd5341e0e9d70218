import { useEffect } from 'react';
import { maidianApi } from '#/api/maidian';
import { medalAction } from '#/api/medal_action';
import { nav } from '#/base/navigation';
import { gradients } from '#/base/theme';
import { Img } from '#/base/views/img';
import { useTold } from '#/control/until_told';
import type { UserCard } from '../user_card';
import { SmallCard } from './small_card';

/** How many medals the user has got for gifts. */
export function UserGiftWallCardWidget({ card: { userInfo, roomInfo } }: { card: UserCard }) {
  const medalNum = useTold(async () => {
    const answer = await medalAction.getMedalListByUid(userInfo.id);
    return answer.read(({ medal_num }) => Number(medal_num ?? 0));
  });
  useEffect(() => {
    maidianApi.upload('gift_badge_collection_entrance_present', 'visit', { position: 'mini_profile' });
  }, []);
  const open = () =>
    nav.push('/giftWall', {
      guest_id: userInfo.id,
      live_id: roomInfo?.liveId ?? '',
      room_id: roomInfo?.roomId ?? '',
      anchor_id: roomInfo ? String(roomInfo.creatorId) : '',
      game: roomInfo?.kind.isKaraoke ? (roomInfo.gameType ?? '') : 'auction',
    });
  return (
    <SmallCard
      badge={
        <Img src="images/live_room_gift_wall.png" width={30} height={30} style={{ backgroundColor: 'transparent' }} />
      }
      title="礼物墙"
      ground={gradients.violet}
      words={`${medalNum ?? 0}个勋章`}
      onPress={open}
    />
  );
}
