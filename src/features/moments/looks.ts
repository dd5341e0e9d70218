import { colors } from '#/base/theme';

/** The parts of a card on a page, and in white over the moment's photos. */
export const looks = {
  page: {
    ink: colors.ink,
    soft: colors.faint,
    link: colors.link,
    liking: 'images/dynamic_like.svga',
    unliked: 'images/dynamic_unlike.png',
    comment: 'images/dynamic_comment.png',
    /** Kinds of button, before and after a greeting. */
    greet: 'soft',
    write: 'quiet',
  },
  photo: {
    ink: colors.white,
    soft: colors.pale,
    link: colors.dim,
    liking: 'images/dynamic_like_white.svga',
    unliked: 'images/dynamic_unlike_white.png',
    comment: 'images/dynamic_comment_white.png',
    greet: 'main',
    write: 'glass',
  },
} as const;

export type MomentLook = (typeof looks)[keyof typeof looks];
