import { useState } from 'react';
import type { Json } from '#/base/record';
import { webPlaces } from './web_places';
import type { WebRouteName } from './web_routes';
import { HeadlessWebViewPage, TitledWebViewPage } from './web_view_pages';

/** The web page of a route. */
export default function WebRoutePage({ name, args }: { name: WebRouteName; args?: Json }) {
  const [{ title, ...place }] = useState(() => webPlaces[name](args));
  return title === undefined ? <HeadlessWebViewPage {...place} /> : <TitledWebViewPage title={title} {...place} />;
}
