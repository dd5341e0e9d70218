import { View } from 'react-native';
import { useRedraw } from '#/base/controller';
import { scaled, sheet } from '#/base/screen';
import { colors } from '#/base/theme';
import { Icon } from '#/base/views/icon';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { Txt } from '#/base/views/txt';
import { showInviteOnlineUserWarp } from '#/features/auction/invite_sheet';
import { shwoManagementWarp } from '#/features/auction/seat_taps';
import { DeviceSwitch } from '#/features/room/device_switch';
import { SeatPicture } from '#/features/room/seat_picture';
import { ExpressionSvgaAnimationWidget } from '#/features/stickers/sticker_views';
import { isMe } from '#/model/dadavav';
import { Face } from './face';
import { ABSENT, GOLD, PRESENT, STAGE, type StageProps } from './stage_parts';
import { WishButtons } from './wish_buttons';

/** The wish seat: the auctioneer, the wish, and the buttons for it. */
export function AuctionInfoWidget({ room, auction }: StageProps) {
  const { infoController: info } = auction;
  useRedraw(info);
  useRedraw(auction.guestController); // a new host has other buttons
  const { auctioneer } = info;
  const isThere = !!room.getOnLiveItemControllerByUserId(auctioneer?.id);
  return (
    <View style={s.panel} testID="wish-seat">
      <Img src="images/auction_info_seat_bg.png" width={355} height={146} style={s.podium} />
      <Tap
        sinks
        guard
        role="button"
        aria-label="许愿位"
        disabled={!auctioneer && !auction.checkUserLeads()}
        onPress={() =>
          auctioneer ? shwoManagementWarp(room, 'auctioneer', auctioneer) : showInviteOnlineUserWarp(room, 'auctioneer')
        }
        style={s.seat}
      >
        <Img src="images/auction_info_avatar_bg.png" width={140} height={120} style={s.frame} />
        <Picture room={room} auction={auction} />
        {auctioneer && auction.getAuctionState() === 1 && <Achieved top={18} />}
        <View style={s.name}>
          <Txt size={12} weight={500} color={isThere ? PRESENT : ABSENT} lines={1}>
            {auctioneer ? auctioneer.nick : '虚位以待'}
          </Txt>
        </View>
      </Tap>
      <Switches room={room} auction={auction} />
      <View style={s.wish}>
        <Img src="images/auction_info_bg.png" width={170} height={27} style={s.ribbon} />
        <Txt size={12} weight={700} color={colors.bronze} lines={1} style={s.words}>
          {wishOf(auction)}
        </Txt>
      </View>
      <Tap
        guard
        role="button"
        aria-label="公告"
        hitSlop={8}
        onPress={() => room.auctionShows?.onRoomNoticeBtnTap(false)}
        style={s.notice}
      >
        <Img src="images/auction_notice_icon.png" width={34} height={34} />
      </Tap>
      <WishButtons room={room} auction={auction} />
    </View>
  );
}

/** The auctioneer's live picture or portrait. */
function Picture({ room, auction }: StageProps) {
  const { auctioneer } = auction.infoController;
  const seat = room.getOnLiveItemControllerByUserId(auctioneer?.id);
  useRedraw(seat);
  const { cameraStatus } = seat?.onLiveUser ?? {};
  return (
    <View style={s.window}>
      {seat && cameraStatus === 0 ? (
        <>
          <View style={s.raised}>
            <SeatPicture seat={seat} width={WINDOW.width} height={WINDOW.height + 2 * RAISED} />
          </View>
          <ExpressionSvgaAnimationWidget room={room} seat={seat} />
        </>
      ) : (
        <View style={s.aboveName}>
          <Face
            room={room}
            user={auctioneer}
            size={64}
            hidesMuted
            hasWaves={cameraStatus === 1}
            empty={
              <>
                <Icon name="user-fill" size={30} color={ABSENT} />
                {auction.checkUserLeads() && (
                  <Txt size={12} color={PRESENT}>
                    邀请
                  </Txt>
                )}
              </>
            }
          />
        </View>
      )}
    </View>
  );
}

/** `top`: where it covers no face. */
export const Achieved = ({ top }: { top: number }) => (
  <View style={[s.achieved, scaled({ top })]}>
    <Txt size={10} weight={600} color={GOLD}>
      心愿达成
    </Txt>
  </View>
);

/** At the corner of the picture: that the auctioneer is muted, and for the auctioneer alone the switch of the camera. */
function Switches({ room, auction }: StageProps) {
  const { auctioneer } = auction.infoController;
  const seat = room.getOnLiveItemControllerByUserId(auctioneer?.id);
  useRedraw(seat);
  if (!auctioneer) return null;
  const isOwn = isMe(auctioneer.id);
  const { muted, cameraStatus } = seat?.onLiveUser ?? {};
  const isClosed = cameraStatus === 1;
  return (
    <View style={s.switches}>
      {(!seat || muted) && (
        <DeviceSwitch
          device="microphone"
          isOn={false}
          size={22}
          aria-label="麦克风"
          hitSlop={6}
          disabled={!seat || !(isOwn || auction.checkUserLeads())}
          onPress={() => room.auctionMic?.handleMuted()}
        />
      )}
      {isOwn && seat && (
        <DeviceSwitch
          device="camera"
          isOn={!isClosed}
          size={22}
          role="switch"
          aria-label="摄像头"
          aria-checked={cameraStatus === 0}
          hitSlop={6}
          onPress={() => void room.publishing.enableCameraStatus(cameraStatus !== 0)}
        />
      )}
    </View>
  );
}

function wishOf({ infoController: info }: StageProps['auction']): string {
  if (info.goods) return `${info.goodsName ?? ''} / ${info.millisToStringShort()}`;
  return info.setting ? '设置中' : '暂未设置';
}

const WINDOW = { width: 125, height: 105 };
/** The picture's middle stands so much higher than the window's: the face is above the name. */
const RAISED = 11;
const s = sheet({
  panel: { height: STAGE.wish, alignItems: 'center' },
  podium: { position: 'absolute', top: 0 },
  seat: { position: 'absolute', top: 13, width: 140, height: 120 },
  frame: { position: 'absolute' },
  window: {
    ...WINDOW,
    margin: 7.5,
    borderRadius: 16,
    overflow: 'hidden',
    alignItems: 'center',
    justifyContent: 'center',
  },
  raised: { position: 'absolute', left: 0, top: -2 * RAISED },
  aboveName: { paddingBottom: 24 },
  achieved: {
    position: 'absolute',
    alignSelf: 'center',
    paddingHorizontal: 7,
    paddingVertical: 1,
    borderRadius: 8,
    backgroundColor: colors.dusk,
  },
  name: {
    position: 'absolute',
    alignSelf: 'center',
    top: 81,
    maxWidth: 116,
    paddingHorizontal: 8,
    borderRadius: 8,
    backgroundColor: colors.shade,
  },
  switches: { position: 'absolute', top: 30, left: 228, gap: 4 },
  wish: { position: 'absolute', top: 1, width: 170, height: 27, alignItems: 'center' },
  ribbon: { position: 'absolute' },
  words: { maxWidth: 144, marginTop: 4 },
  notice: { position: 'absolute', top: 4, left: 14 },
});
