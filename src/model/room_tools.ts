import { Logger } from '#/base/logger';
import { at, field, flat, int, isMap, type Json, listOf, record, text } from '#/base/record';
import { ConfigUrlTool } from './config_url_tool';

/** A tool that the server adds to a room's tool box. */
export class LiveRoomRemoteItemModel extends record({
  title: text(),
  picUrl: text(),
  jumpUri: text(),
  /** Where it goes among the app's own. */
  pos: int(0),
  /** Who sees it: "all", "host", "guest" or "audience". */
  role: text('all'),
  /** 0: `jumpUri` is a path of the app's web site; otherwise it is a link into the app. */
  jumpType: int(0),
  /** Of the web page's dialog. */
  height: int(),
  trackId: int(),
}) {
  get jumpUrl() {
    return this.jumpType === 0 ? ConfigUrlTool.serviceUrl(this.jumpUri) : this.jumpUri;
  }
}

/** What the server adds for one kind of room. */
class LiveTypeRoomBoxToolModel extends record({
  tool: listOf(() => LiveRoomRemoteItemModel),
  activity: listOf(() => LiveRoomRemoteItemModel),
}) {}

/** By the kind of room, each under its name. One that can't be read costs itself only. */
const kinds = flat(
  field((entry): Record<string, LiveTypeRoomBoxToolModel> => {
    const read: Record<string, LiveTypeRoomBoxToolModel> = {};
    for (const [kind, tools] of Object.entries(entry as Json)) {
      if (!isMap(tools)) continue;
      try {
        read[kind] = LiveTypeRoomBoxToolModel.fromJson(tools);
      } catch (error) {
        Logger.info(`ZTConfigLiveRoomToolInfo.fromJson--json to model error:${error}`);
      }
    }
    return read;
  }, {}),
);

/** The tool boxes of rooms, as the server wants them. */
export class ZTConfigLiveRoomToolInfo extends record({
  /** 1 shows the server's tools, and the newer bar at the bottom of a room. */
  onoff: at('onoff', int()),
  /** Said by a bubble at the tool of that title. */
  guideText: text(''),
  guideItem: text(''),
  roomToolInfoMap: kinds,
}) {}
