import { render, waitFor } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { Logger } from '#/base/logger';
import { svga } from '../../../art/svga';
import { SvgaPlayerWidget } from './svga_player_widget';

const made = svga({ width: 10, height: 10, fps: 20, seconds: 0.1, actors: [] });
let calls: string[];
let names = 0;
/** Movies are kept by their address. */
const address = () => `http://localhost/${++names}.svga`;
const serve = (file: Uint8Array) => vi.stubGlobal('fetch', async () => new Response(file as BodyInit));

const hooks = {
  onVideoItemLoaded: async () => void calls.push('loaded'),
  beforePlay: async () => void calls.push('before'),
  onStart: () => void calls.push('started'),
  onComplete: () => void calls.push('completed'),
};

beforeEach(() => {
  calls = [];
});

test('waits for its hooks, plays once and tells the end', async () => {
  serve(await made);
  render(<SvgaPlayerWidget assetPath={address()} playOnce {...hooks} />);
  await waitFor(() => expect(calls).toEqual(['loaded', 'before', 'started', 'completed']));
});

test('repeats the movie unless it is to be played once', async () => {
  serve(await made);
  render(<SvgaPlayerWidget assetPath={address()} {...hooks} />);
  await waitFor(() => expect(calls).toEqual(['loaded', 'before', 'started']));
  await new Promise((done) => setTimeout(done, 200));
  expect(calls).not.toContain('completed');
});

test('a view that goes while it waits does not start', async () => {
  serve(await made);
  let go = () => {};
  const beforePlay = () =>
    new Promise<void>((done) => {
      go = done;
    });
  const { unmount } = render(<SvgaPlayerWidget assetPath={address()} {...hooks} beforePlay={beforePlay} />);
  await waitFor(() => expect(calls).toEqual(['loaded']));
  unmount();
  go();
  await Promise.resolve();
  expect(calls).toEqual(['loaded']);
});

test('a broken file leaves the box empty and calls nobody', async () => {
  const warn = vi.spyOn(Logger, 'warning');
  serve(new TextEncoder().encode('<html>'));
  render(<SvgaPlayerWidget assetPath={address()} playOnce {...hooks} />);
  await waitFor(() => expect(warn).toHaveBeenCalled());
  expect(calls).toEqual([]);
});
