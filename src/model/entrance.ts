import { int, record, text } from '#/base/record';

/** A banner that opens a web page. */
export class BannerModel extends record({
  picUrl: text(''),
  jumpUrl: text(''),
  title: text(''),
  /** Of the page's frame. */
  type: int(0),
  role: int(0),
  gender: int(1),
  startTime: int(0),
  endTime: int(0),
  /** 1: the page can go back. */
  goBack: int(0),
}) {}

/** At the top of the home page. */
export class IndexTopEntrance extends record({
  dynamicUrl: text(),
  bgImg: text(),
  title: text(),
  desc: text(),
  jumpUri: text(),
  md5: text(),
}) {}

/** On the user's own tab. */
export class MinePageItemModel extends record({
  endTime: int(),
  jumpUrl: text(),
  name: text(),
  role: int(),
  startTime: int(),
  native: int(0),
  inApp: int(1),
  noTitle: int(0),
  icon: text(''),
}) {}
