import { int, nested, record, text } from '#/base/record';

/** A newer version of the app, where `updateNum` is above the own build number. */
export class UpdateCheckModel extends record({
  updateNum: int(0),
  url: text(''),
  version: text(''),
  description: text(''),
  pubDate: text(''),
  apkFileSize: int(0),
  apkFileMd5: text(''),
}) {}

class ServiceNetModel extends record({
  jumpUrl: text(''),
  noTitle: int(0),
  title: text(''),
}) {}

/** Where to rate the app on an iPhone, or to complain instead. */
export class AppleScoreModel extends record({
  appStoreUrl: text(''),
  makeComplaints: nested(() => ServiceNetModel),
}) {}
