import { type ComponentProps, useEffect } from 'react';
import { emiter } from '#/base/events';
import { CommonHeaderWidget } from '#/components/common_header';

declare module '#/base/events' {
  interface AppEvents {
    /** The user has seen the newest visitors, likes or followers: badges are counted anew. */
    'fetch-all-badge-count': undefined;
  }
}

interface SocialHeadProps extends Omit<ComponentProps<typeof CommonHeaderWidget>, 'isInSheet'> {
  /** "LiveRoom" over a room. */
  fromPage: string;
}

/** The bar at the top of a page about people that `openSocialPage` opens. */
export function SocialHeadWidget({ fromPage, ...head }: SocialHeadProps) {
  useEffect(() => () => emiter.emit('fetch-all-badge-count'), []);
  return <CommonHeaderWidget {...head} isInSheet={fromPage === 'LiveRoom'} />;
}
