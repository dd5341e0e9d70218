import { useState } from 'react';
import { type WebPlace, webPlaces } from './web_places';
import type { WebRouteName } from './web_routes';
import { HeadlessWebViewPage, TitledWebViewPage } from './web_view_pages';

/** The web page of a route. */
export default function WebRoutePage({ name, args }: { name: WebRouteName; args: unknown }) {
  const placeFor = webPlaces[name] as (args: unknown) => WebPlace;
  const [{ title, ...place }] = useState(() => placeFor(args));
  return title === undefined ? <HeadlessWebViewPage {...place} /> : <TitledWebViewPage title={title} {...place} />;
}
