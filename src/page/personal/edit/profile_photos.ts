import { uploadImageAction } from '#/api/upload_action';
import type { UserInfo } from '#/model/user';
import type { Picture } from '#/platform/media/pictures';

/** A photo of the profile. One that was just taken has no address until the server has it. */
export interface ProfilePhoto {
  readonly file?: Picture;
  url: string;
}

/** The portrait, as the user himself sees it, and then his album. */
export function photosOf({ isAvatarInReview, auditProfile, portrait, albums }: UserInfo): string[] {
  return [(isAvatarInReview && auditProfile?.auditPortrait) || portrait, ...albums.filter((url) => !!url)] as string[];
}

/** Gives the server those that it doesn't have yet, one after the other. False once one is lost. */
export async function uploadAll(photos: readonly ProfilePhoto[]): Promise<boolean> {
  for (const photo of photos) {
    if (photo.file) photo.url ||= await uploadImageAction.uploadImage(photo.file.path);
    if (photo.file && !photo.url) return false;
  }
  return true;
}
