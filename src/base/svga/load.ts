import type { ReactNode } from 'react';
import { assetFile } from '#/base/asset';
import { type Movie, readMovie } from '#/base/svga/movie';
import { decodePicture, type Picture } from '#/base/svga/pictures';
import { fileBytes } from '#/platform/file_bytes';

/** The address of another picture, or what to draw in a frame, in the units of the movie's own picture. */
export type Replacement = string | ((frame: number) => ReactNode);

export interface LoadedMovie extends Movie {
  pictures: ReadonlyMap<string, Picture>;
  /** What stands in for the movie's own pictures, by their keys. */
  replace: Record<string, Replacement>;
}

const KEPT = 24;
const byAddress = new Map<string, Promise<Omit<LoadedMovie, 'replace'>>>();

/** Reads a movie of the app's ("images/loading.svga"), at an address, or from its bytes. */
export async function loadMovie(src: string | Uint8Array): Promise<LoadedMovie> {
  return { ...(await (typeof src === 'string' ? cached(src) : decode(src))), replace: {} };
}

function cached(src: string) {
  const kept = byAddress.get(src);
  byAddress.delete(src);
  const movie = kept ?? read(src);
  byAddress.set(src, movie); // the latest used last
  if (byAddress.size > KEPT) byAddress.delete(byAddress.keys().next().value ?? '');
  movie.catch(() => byAddress.delete(src));
  return movie;
}

async function read(src: string) {
  return decode(await fileBytes(src.startsWith('images/') ? (assetFile(src) ?? src) : src));
}

async function decode(file: Uint8Array) {
  const movie = readMovie(file);
  const pictures = new Map<string, Picture>();
  await Promise.all(
    [...movie.images].map(async ([key, image]) => {
      try {
        pictures.set(key, await decodePicture(image));
      } catch {
        // A movie also carries sounds among its pictures; a broken one costs only itself.
      }
    }),
  );
  return { ...movie, pictures };
}
