import { type ReactNode, useEffect, useRef } from 'react';
import { Animated, Easing, StyleSheet } from 'react-native';
import { useRedraw } from '#/base/controller';
import { glide } from '#/base/motion';
import { w } from '#/base/screen';
import { Img } from '#/base/views/img';
import { VideoWindow } from '#/base/views/video_window';
import type { UserInfo } from '#/model/user';
import type { RoomOnLiveItemController } from './people/on_live_item';

interface SeatPictureProps {
  seat: RoomOnLiveItemController;
  /** In design units, as everything here. */
  width: number;
  height: number;
  /** Whose portrait is shown while there is no live picture, or while the camera is off. */
  user?: UserInfo;
  /** What is shown in place of that portrait, in the same size. */
  instead?: ReactNode;
  isCameraOn?: boolean;
  /** It lies over the picture of another seat. */
  isOnTop?: boolean;
}

/** The live picture of a seat. It shines through the portrait, which goes as soon as there is something to see. */
export function SeatPicture({
  seat,
  width,
  height,
  user = seat.shownUser?.publisher,
  instead,
  isCameraOn = seat.onLiveUser?.cameraStatus !== 1,
  isOnTop,
}: SeatPictureProps) {
  useRedraw(seat);
  const isSeen = seat.streamTextureCanPaint && isCameraOn;
  const portrait = useRef(new Animated.Value(1)).current;
  useEffect(() => glide(portrait, isSeen ? GONE : THERE), [isSeen, portrait]);
  const upright = instead ? height : Math.max(height, width / CAMERA); // so that the face keeps its size when the live picture comes
  return (
    <>
      <VideoWindow id={seat.textureId} width={width} height={height} isOnTop={isOnTop} />
      <Animated.View testID="portrait" style={[s.over, { top: w((height - upright) / 2), opacity: portrait }]}>
        {instead ?? (user && <Img src={user.portrait || NOBODY} width={width} height={upright} />)}
      </Animated.View>
    </>
  );
}

/** Width by height of its pictures. */
const CAMERA = 3 / 4;
const NOBODY = 'images/avatar_default.png';
const THERE = { to: 1, ms: 0 };
const GONE = { to: 0, ms: 300, easing: Easing.in(Easing.quad) }; // the first picture takes a moment to be drawn
const s = StyleSheet.create({ over: { position: 'absolute', left: 0, pointerEvents: 'none' } });
