import { emiter } from '#/base/events';
import { links } from '#/platform/device/links';
import { attempt } from '#/utils/attempt';
import { Link } from './link';
import { router } from './router';

declare module '#/base/events' {
  interface AppEvents {
    /** A promotion link of an app store was opened: shows its activity. */
    show_activity_pop: boolean;
  }
}

/** Links by which other apps and web pages open this one. */
export const deepLink = {
  /** A promotion started the app. The home page shows its activity and resets this. */
  showTGPop: false,

  async initPlatformState() {
    links.onLink((uri) => (isPromotion(uri) ? emiter.emit('show_activity_pop', false) : follow(uri)));
    await attempt('the first link', async () => {
      const uri = (await links.first()) ?? '';
      deepLink.showTGPop = isPromotion(uri);
      if (!deepLink.showTGPop) follow(uri);
    });
  },
};

function isPromotion(uri: string): boolean {
  const link = Link.parse(uri);
  return link?.host === 'tuiguang' && link.query.cc === 'yyb';
}

/** A link that comes before the login waits for the home page. */
function follow(uri: string) {
  if (Link.parse(uri)?.scheme === 'quelvar') router.arrive(uri);
}
