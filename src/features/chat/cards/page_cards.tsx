/*
 * Draws the chat cards that lead to web pages: a shared page, a campaign invitation and a holiday
 * activity for two. Their taps open a `WebPageDialog` without a way back inside it. The shared
 * page brings its own address in the message, which has to pass `isTrusted` first, while the other
 * two get theirs from `ConfigUrlTool.serviceUrl`.
 */
import { isTrusted } from '#/base/origin';
import type { Json } from '#/base/record';
import { colors } from '#/base/theme';
import { refuse } from '#/features/links/refuse';
import { RoomAgent } from '#/features/room/room_agent';
import { WebPageDialog } from '#/features/web/web_page_dialog';
import { ConfigUrlTool } from '#/model/config_url_tool';
import { asText } from '#/model/extra_json';
import type { UserInfo } from '#/model/user';
import type { ImMessageH5SharedMessage, ImMessageLoveSharedMessage, ImMsgLabourDayedInfoCard } from '../messages';
import type { RowProps } from '../rows';
import { Card, CardAbout, CardEnd } from './card';

const HEIGHT = 600;

interface SharedProps {
  isMine?: boolean;
  onTap?: () => void;
  /** The sender, whose portrait replaces a missing picture. */
  user?: UserInfo;
  title: string;
  desc: string;
  picture?: string;
}

/** An invitation to a web page. */
const PageInvitation = ({ isMine, onTap, user, title, desc, picture }: SharedProps) => (
  <Card isMine={isMine} onPress={onTap}>
    <CardAbout title={title} words={desc} picture={picture || user?.portrait} />
    <CardEnd text="立即加入" />
  </Card>
);

export const PageShared = ({ row: { sender, shareData }, isMine }: RowProps<ImMessageH5SharedMessage>) => (
  <PageInvitation
    isMine={isMine}
    onTap={() => h5ShareMessageItemClick(shareData)}
    user={sender}
    title={asText(shareData.title)}
    desc={asText(shareData.desc)}
    picture={asText(shareData.picture)}
  />
);

/** Fields of the share that aren't passed on to the page. `sid` and `ownid` belong to the sender, not to the reader. */
const NOT_FOR_THE_PAGE = [
  'title',
  'desc',
  'link',
  'imgUrl',
  'rewardSessionUrl',
  'rewardTimelineUrl',
  'h5_url',
  'app_friend',
  'wx_friend',
  'wx_moment',
  'sid',
  'ownid',
];

/** Opens a shared page of the app's own sites, with the ids of the current room. */
export function h5ShareMessageItemClick(shareData: Json) {
  const url = asText(shareData.h5_url);
  // Has to come before the dialog: the query below carries the ids of the reader's room, which
  // would otherwise go to whatever site a message names.
  if (!isTrusted(url)) return refuse();
  // Works by exclusion, so a field that isn't listed reaches the page: `{ title: 'A', sid: 'x',
  // level: 5 }` leaves `{ level: 5 }`.
  const told = Object.entries(shareData).filter(([key]) => !NOT_FOR_THE_PAGE.includes(key));
  const { height } = shareData;
  // A height of 0, a negative one or a text such as '700' falls back to 600. The ids of the room
  // are spread last, so they win over fields of the same name in the share.
  void WebPageDialog.show(url, {
    height: typeof height === 'number' && height > 0 ? height : HEIGHT,
    canGoBack: false,
    queryParams: { ...Object.fromEntries(told), ...whereTheReaderIs() },
  });
}

function whereTheReaderIs(): Json {
  const room = RoomAgent.getLatestJoinRoom()?.roomInfo;
  // Outside a room nothing is added, and a `room_id` that came with the share stays as it is.
  if (!room) return {};
  const { roomId, liveId, creatorId, roomType } = room;
  return { room_id: roomId, live_id: liveId, creator_id: creatorId, room_type: roomType };
}

export function LoveShared({ row: { sender, targetId }, isMine }: RowProps<ImMessageLoveSharedMessage>) {
  // Handed to the card only if there is a `targetId`, because the page is told through `toUid`
  // whom the invitation concerns.
  const open = () => {
    const url = ConfigUrlTool.serviceUrl('/banner/202105/love520/index.html#circuit');
    void WebPageDialog.show(url, { height: HEIGHT, canGoBack: false, queryParams: { toUid: targetId } });
  };
  return (
    <PageInvitation
      isMine={isMine}
      onTap={targetId ? open : undefined}
      user={sender}
      title="邀你参加“520，和我一起旅行”活动"
      desc="点亮景点地标，和我一起留下旅行足迹吧"
    />
  );
}

/**
 * The `cardType` that adds the closing line to the card; with other values the card ends after its
 * text.
 */
const SUCCEEDED = 2;

/** The card of a holiday activity for two. */
export function HoldingHands({ row, isMine }: RowProps<ImMsgLabourDayedInfoCard>) {
  const { cardType, title, describe, link, cover } = row;
  const open = () => {
    const url = ConfigUrlTool.serviceUrl(link);
    // Without an address the tap does nothing.
    if (url) void WebPageDialog.show(url, { height: HEIGHT, canGoBack: false });
  };
  return (
    <Card isMine={isMine} onPress={open}>
      <CardAbout title={title} words={describe} picture={cover} />
      {cardType === SUCCEEDED && <CardEnd text="牵手成功" icon="check-circle-fill" color={colors.good} />}
    </Card>
  );
}
