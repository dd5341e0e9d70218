import { useEffect, useRef, useState } from 'react';
import { View } from 'react-native';
import { maidianApi } from '#/api/maidian';
import type { Json } from '#/base/record';
import { w } from '#/base/screen';
import type { WebPageHandle } from '#/base/views/web_page';
import { DorvZTConfigManager } from '#/control/config/remote_config';
import { ConfigUrlTool } from '#/model/config_url_tool';
import { Dadavav } from '#/model/dadavav';
import type { GiftWallOpenType } from '#/model/gift_wall';
import type { RoomInfo } from '#/model/room';
import type { UserInfo } from '#/model/user';
import { tellPage } from './bridge/web_host';
import { BridgedPage } from './bridged_page';

interface UserPageProps {
  /** "wall": in the gift panel, "user": on a user's card. */
  type: 'wall' | 'user';
  user: UserInfo;
  roomInfo?: RoomInfo;
  /** How the gift panel was opened. */
  openType?: GiftWallOpenType;
}

const config = DorvZTConfigManager.instance;
const SETTLES = 500;

/**
 * A small web page about a user in a room. The remote configuration decides where and about whom it is shown; it is
 * read once, shortly after the panel has opened.
 */
export function LiveRoomMiniUserCardWebview(props: UserPageProps) {
  const [isShown, setShown] = useState(false);
  const first = useRef(props);
  useEffect(() => {
    const timer = setTimeout(() => setShown(hasUserPage(first.current)), SETTLES);
    return () => clearTimeout(timer);
  }, []);
  return isShown && <UserPage {...props} />;
}

export function hasUserPage({ type, user, roomInfo, openType }: UserPageProps): boolean {
  const me = Dadavav.instance.currentLogonUser;
  return (
    (type === 'wall' ? config.liveroomCardInGiftWall : config.liveroomCardInInfoCard) &&
    config.liveroomCardH5Enable &&
    !(config.isShieldMatchmaker && Dadavav.instance.isMatchmaker()) &&
    !(config.isShieldSameGender && user.gender === me?.gender) &&
    !(config.isShieldSelf && user.id === me?.id) &&
    config.liveroomCardH5RoomType.includes(roomInfo?.roomType ?? '') &&
    (type === 'user' || [-1, openType].includes(config.liveroomCardSendGiftType))
  );
}

function UserPage({ type, user, roomInfo }: UserPageProps) {
  const page = useRef<WebPageHandle>(null);
  const [about] = useState(() => aboutUser({ type, user, roomInfo }));
  const shown = useRef(user.id);
  useEffect(() => {
    if (shown.current !== user.id) tellPage(page.current, 'refresh_mini_webview_data', { toUid: user.id });
    shown.current = user.id;
  }, [user.id]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: counted once
  useEffect(() => {
    const { roomId, roomType, liveId } = roomInfo ?? {};
    const url = ConfigUrlTool.getUrl(config.liveroomCardH5Url, about); // without the session
    // Two of the server's keys end with a blank.
    const room = { 'room_id ': roomId, room_type: roomType, 'live_id ': liveId };
    maidianApi.upload('giftwall_banner_page', 'click', { ...room, url });
  }, []);
  return (
    <View style={{ width: w(config.liveroomCardWidth), height: w(config.liveroomCardHeight) }}>
      <BridgedPage
        url={ConfigUrlTool.serviceUrl(config.liveroomCardH5Url, about)}
        page={page}
        canCloseWebView={false}
        user={user}
      />
    </View>
  );
}

/** The query of the page's address. Older pages use other names for the room's ids. */
export function aboutUser({ type, user, roomInfo }: UserPageProps): Json {
  if (!roomInfo) return { type, toUid: user.id };
  const { roomId, roomType, liveId, creatorId } = roomInfo;
  const room = { anchorId: creatorId, broadcastId: liveId, roomId, roomType };
  return { type, toUid: user.id, ...room, live_id: liveId, room_id: roomId, room_type: roomType };
}
