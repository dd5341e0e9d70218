import { uploadImageAction } from '#/api/upload_action';
import type { UserInfo } from '#/model/user';
import type { Picture } from '#/platform/media/pictures';

/** A photo of the profile. A new one has a file, and no address until it is uploaded. */
export interface ProfilePhoto {
  readonly file?: Picture;
  url: string;
}

/** The portrait, even if it is still in review, and then the album. */
export function photosOf({ isAvatarInReview, auditProfile, portrait, albums }: UserInfo): string[] {
  return [(isAvatarInReview && auditProfile?.auditPortrait) || portrait, ...albums.filter((url) => !!url)] as string[];
}

/** Uploads new photos one after the other. False as soon as one fails. */
export async function uploadAll(photos: readonly ProfilePhoto[]): Promise<boolean> {
  for (const photo of photos) {
    if (photo.file) photo.url ||= await uploadImageAction.uploadImage(photo.file.path);
    if (photo.file && !photo.url) return false;
  }
  return true;
}
