import { useState } from 'react';
import { View } from 'react-native';
import { sheet, w } from '#/base/screen';
import { colors } from '#/base/theme';
import { Img } from '#/base/views/img';
import { Tap } from '#/base/views/tap';
import { isLive, isOnline } from '#/components/presence';
import type { UserInfo } from '#/model/user';
import { matchAvatarUtil } from '#/utils/match_avatar_util';
import { type AvatarTap, handleUserAvatarTap } from './avatar_tap';
import { OnliveBgWidget } from './onlive_bg';

interface UserAvatarProps extends AvatarTap {
  user: UserInfo;
  /** All sizes are design units. */
  size: number;
  isBlur?: boolean;
  /** Stands among anonymous matches. */
  isMatch?: boolean;
  isLargeAvatar?: boolean;
  showOnliveText?: boolean;
  onliveTextSize?: number;
  showUserOnlineStatus?: boolean;
  onlineCircleSize?: number;
  /** From the right and the lower edge. */
  onlineCirclePos?: number;
  showUserTag?: boolean;
  showFaceVerifiedTag?: boolean;
  tagHeight?: number;
}

/** A user's portrait with marks for being live or online. A tap leads to the room or profile. */
export function UserAvatar(props: UserAvatarProps) {
  const { size, isBlur, isMatch, showUserOnlineStatus = true, showOnliveStatus = true } = props;
  const [learnt, setLearnt] = useState<{ of: UserInfo; user: UserInfo }>();
  const user = learnt?.of === props.user ? learnt.user : props.user;
  const tap = () => handleUserAvatarTap({ ...props, user }, (newer) => setLearnt({ of: props.user, user: newer }));

  return (
    <Tap guard aria-label={user.nick} onPress={tap} style={{ width: w(size), height: w(size) }}>
      <Img
        src={isMatch ? matchAvatarUtil.getUserAvatar(user) : user.portrait}
        width={size}
        height={size}
        radius={size / 2}
        blur={isBlur ? 3 : undefined}
        placeholder="images/avatar_default.png"
      />
      {isBlur && <View style={[s.whole, s.veil, { borderRadius: w(size) }]} />}
      {showOnliveStatus && <OnliveBgWidget {...props} user={user} />}
      {showUserOnlineStatus && <OnlineDot {...props} user={user} />}
      {hasTag({ ...props, user }) && (
        <Img src="images/tag_face_verified.png" width={size} height={props.tagHeight} fit="contain" style={s.tag} />
      )}
    </Tap>
  );
}

function OnlineDot(props: UserAvatarProps) {
  const { user, size, showOnliveStatus = true, onlineCircleSize, onlineCirclePos } = props;
  const isInRoom = user.liveinfo && user.liveinfo.state !== 0;
  if (!isOnline(user) || (showOnliveStatus && isInRoom)) return null;
  const diameter = w(onlineCircleSize ?? size / 4);
  const [right, bottom] = onlineCircleSize === undefined ? [size * 0.04, size * 0.005] : [2, 2];
  const edge = hasTag(props) ? 'top' : 'bottom';
  const place = { right: w(onlineCirclePos ?? right), [edge]: w(onlineCirclePos ?? bottom) };
  return (
    <View
      role="img"
      aria-label="在线"
      style={[s.dot, place, { width: diameter, height: diameter, borderRadius: diameter }]}
    />
  );
}

/** The mark along the lower edge: the portrait was verified by a face check. */
function hasTag({ user, tagHeight, showUserTag = true, showFaceVerifiedTag = true, ...props }: UserAvatarProps) {
  const isCovered = props.showOnliveStatus !== false && isLive(user);
  return !!tagHeight && showUserTag && showFaceVerifiedTag && !isCovered && user.faceInfo?.reality === 1;
}

const s = sheet({
  whole: { position: 'absolute', left: 0, top: 0, right: 0, bottom: 0 },
  veil: { backgroundColor: colors.glass },
  dot: { position: 'absolute', borderWidth: 1.5, borderColor: colors.white, backgroundColor: colors.good },
  tag: { position: 'absolute', left: 0, bottom: 0 },
});
