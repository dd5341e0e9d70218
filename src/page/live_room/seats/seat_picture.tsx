import { useRedraw } from '#/base/controller';
import { Img } from '#/base/views/img';
import { VideoWindow } from '#/base/views/video_window';
import type { RoomOnLiveItemController } from '#/control/room/people/on_live_item';
import type { UserInfo } from '#/model/user';

interface SeatPictureProps {
  seat: RoomOnLiveItemController;
  /** In design units, as everything here. */
  width: number;
  height: number;
  /** Whose portrait is shown while there is no live picture, or while the camera is off. */
  user?: UserInfo;
}

/** The live picture of a seat. */
export function SeatPicture({ seat, width, height, user = seat.shownUser?.publisher }: SeatPictureProps) {
  useRedraw(seat);
  const isSeen = seat.streamTextureCanPaint && seat.onLiveUser?.cameraStatus !== 1;
  return (
    <>
      <VideoWindow id={seat.textureId} width={width} height={height} />
      {!isSeen && user && <Img src={user.portrait} width={width} height={height} style={OVER} />}
    </>
  );
}

const OVER = { position: 'absolute', left: 0, top: 0 } as const;
