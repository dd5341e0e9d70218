import type { Json } from '#/base/record';
import { settings } from '#/config/settings';
import { hasWechat } from '#/features/wechat/has_wechat';
import { type SharePurpose, WexlinkManager } from '#/features/wechat/wexlink_manager';
import { ConfigUrlTool } from '#/model/config_url_tool';
import { Dadavav } from '#/model/dadavav';
import type { RoomInfo } from '#/model/room';
import { type WechatShare, wechat } from '#/platform/vendor/wechat';
import { isValidUrl } from '#/utils/common_util';
import { sharedPageOf } from './share_pages';

/** Where a room is shared to. */
export enum ShareType {
  none,
  session,
  timeline,
  /** The chat of the user's club. */
  corner,
}

/** Shares a page. What the user does with it in WeChat is told later: `purpose` is kept until then. */
export async function shareToWeChat(page: WechatShare, purpose: SharePurpose = 'dailyReward'): Promise<boolean> {
  WexlinkManager.share = { purpose, scene: page.scene };
  const isTaken = await wechat.share(page);
  if (!isTaken) WexlinkManager.share = undefined;
  return isTaken;
}

/** Invites people to the user's own broadcast. `scene`: 0 a chat, 1 the moments. */
export async function shareWeChat(scene: WechatShare['scene'], liveType: string) {
  const { id, nick, portrait } = Dadavav.instance.currentLogonUser ?? {};
  const link = ConfigUrlTool.getUrl('/innerapp/live-room/index.html', { uid: id, live_type: liveType });
  if (!portrait || !isValidUrl(link) || !isValidUrl(portrait)) return false;
  return shareToWeChat({
    scene,
    link,
    thumbnail: portrait,
    title: `${nick}正在同城暖柚开播中，快来围观吧`,
    description: '找对象，上同城暖柚！快来我给你介绍对象',
  });
}

/** What is told of something, and the page of the app's site that tells more. */
export interface SharedPage {
  path: string;
  title: string;
  description: string;
  /** What the page is told beside who invites. */
  about: Json;
  /** Without one, the app's own stands beside the words. */
  picture?: string;
}

/** Shares a page in the user's name. False if WeChat wasn't opened: it isn't installed, or an address is missing. */
export async function sharePageToWeChat(page: SharedPage, isForAll: boolean, purpose?: SharePurpose): Promise<boolean> {
  if (!(await hasWechat())) return false;
  const { id: invite_code, nick, portrait: avatar } = Dadavav.instance.currentLogonUser ?? {};
  const { about, description, path, picture, title } = page;
  const link = ConfigUrlTool.getUrl(path, { invite_code, nick, avatar, ...about });
  const thumbnail = picture || settings.sharePicture;
  if (!isValidUrl(link) || !isValidUrl(thumbnail)) return false;
  void shareToWeChat({ scene: isForAll ? 1 : 0, link, thumbnail, title, description }, purpose);
  return true;
}

/** Shares a user's room. */
export function shareRoomToWeChat(room: RoomInfo, isForAll: boolean): Promise<boolean> {
  const { hasFace, ...page } = sharedPageOf(room);
  return sharePageToWeChat({ ...page, picture: hasFace ? room.creator?.portrait : undefined }, isForAll);
}
