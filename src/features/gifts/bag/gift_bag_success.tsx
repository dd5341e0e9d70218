/*
 * Follows up the purchase of a gift bag. If the bag's picture can be fetched, it is shown in a
 * dialog with one button; otherwise a toast says that the gifts are in the backpack. The button
 * closes the dialog and, under a remote flag, gives the bag's gift to the host of the room joined
 * last. If that can't be done, the same toast appears.
 */
import { View } from 'react-native';
import type { ApiResponse } from '#/api/api_common';
import { toastFailure } from '#/api/request';
import { emiter } from '#/base/events';
import { useRoute } from '#/base/navigation';
import { dealWithImage } from '#/base/picture_address';
import { sheet, w } from '#/base/screen';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { RoomAgent } from '#/features/room/room_agent';
import { isMe } from '#/model/dadavav';
import type { GiftModel } from '#/model/gift';
import { RoomGiftWallGiftType as Tab } from '#/model/gift_wall';
import { fetchPicture } from '#/platform/picture';
import { showQuestion } from '#/utils/dialog_util';
import { showToastWidget } from '#/utils/toast/toast_util';
import { giveInRoom } from '../give_in_room';

interface Bought {
  /** A picture with all words, and a button at its lower edge. */
  background: string;
  gift?: GiftModel;
}

/** The user has bought the bag of gifts for new men. */
export async function showBuyGiftBagSuccessPage({ background, gift }: Bought) {
  const picture = dealWithImage(background);
  // The picture carries all the words and the look of the button, so the dialog opens only once
  // the picture is there.
  if (await fetchPicture(picture)) await showQuestion(<NewUserIntroduceSuccessPage picture={picture} gift={gift} />);
  else showToastWidget(IN_BACKPACK);
}

const IN_BACKPACK = '礼物已收入至背包';

function NewUserIntroduceSuccessPage({ picture, gift }: { picture: string; gift?: GiftModel }) {
  const route = useRoute();
  const isTest = DorvZTConfigManager.instance.maleFirstChargeTest;
  // The flag that chooses the height also decides what the button does. The picture is stretched
  // to this size, so its proportions must fit: 320 by 539 with the flag, 320 by 386 without.
  const height = isTest ? 539 : 386;
  const take = () => {
    route.close();
    // Without the flag the dialog just closes. With it, the toast appears if the bag had no gift
    // or `sendGiftToHostInLiveRoom` found no one to give it to.
    if (isTest && !(gift && sendGiftToHostInLiveRoom(gift))) showToastWidget(IN_BACKPACK);
  };
  return (
    <View style={{ width: w(320), height: w(height) }}>
      <Img src={picture} fit="fill" width={320} height={height} style={s.clear} />
      <Tap guard role="button" aria-label="收下礼物" onPress={take} style={s.button} />
    </View>
  );
}

/** False if there is no host who could get it. */
function sendGiftToHostInLiveRoom(gift: GiftModel): boolean {
  const room = RoomAgent.getLatestJoinRoom();
  const host = room?.roomInfo.creator;
  if (!room || !host || isMe(host.id)) return false;
  // Not awaited: `true` means that giving has begun, not that it worked. The backpack is told to
  // refresh only when the promise is fulfilled.
  void giveInRoom(room, [host], gift, { tab: Tab.bag, explain }).then(() => emiter.emit('refresh_back_pack'));
  return true;
}

/** Error codes whose message is shown as the server wrote it. */
const TELLING = [303, 801];

const explain = (answer: ApiResponse) =>
  answer.isUnknown || TELLING.includes(answer.errorCode)
    ? toastFailure(answer)
    : showToastWidget('送出失败，已将礼物收入至背包!');

const s = sheet({
  clear: { backgroundColor: 'transparent' },
  button: { position: 'absolute', left: 0, bottom: 0, width: 320, height: 80 },
});
