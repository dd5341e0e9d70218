/*
 * Tests which sources `Picture` passes on to `expo-image`: numbers and web or file addresses, but
 * no names of resources within the app.
 */
import { render } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { Picture } from './picture.tsx';

const drawn = vi.hoisted(() => vi.fn());
vi.mock('expo-image', () => ({ Image: ({ source }: { source: unknown }) => drawn(source) }));

test.each<[source: object | number, isDrawn: boolean]>([
  [7, true], // of the app itself
  [{ uri: 'https://example.com/face.png' }, true],
  [{ uri: 'file:///photo.jpg' }, true],
  [{ uri: 'public_images_live_official_tag' }, false],
  [{ uri: 'android.resource://app/drawable/public_images_live_official_tag' }, false],
  [{ uri: 'sf:checkmark.seal.fill' }, false],
])('the source %o is drawn: %s', (source, isDrawn) => {
  render(<Picture source={source} fit="cover" onLoad={() => {}} onError={() => {}} />);
  // `drawn` gets the source as its only argument. A refused one arrives as an empty file address,
  // so nothing of the app is shown.
  expect(drawn.mock.lastCall).toEqual([isDrawn ? source : { uri: 'file:///' }]);
});
