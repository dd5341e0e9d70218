/** An uploaded voice file. Both are empty after a failure. */
export interface UploadItem {
  url: string;
  /** The MD5 of what the server keeps. */
  etag: string;
}
