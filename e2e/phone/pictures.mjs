import { readFileSync } from 'node:fs';
import { loadImage } from '@napi-rs/canvas';
import { filesIn, isIos } from './sources.mjs';

/** The app's own, by the names that its build gives them: @react-native/assets-registry/path-support.js */
const own = new Map(
  [...filesIn('public', '.png')].map((path) => {
    const resource = path.replace(/(@\dx)?\.png$/, '').toLowerCase();
    return [isIos ? `file:///assets/${path}` : resource.replaceAll('/', '_').replace(/[^a-z0-9_]/g, ''), path];
  }),
);

async function load(address) {
  if (/^https?:/.test(address)) return loadImage(Buffer.from(await (await fetch(address)).arrayBuffer()));
  return loadImage(address.startsWith('data:') ? address : readFileSync(own.get(address) ?? address.slice(7)));
}

export const addressOf = ({ props: { source, src } }) => [source ?? src].flat()[0]?.uri;

/** By address: pictures that were asked for, and those that have loaded. */
const wanted = new Map();
const pictures = new Map();

/** A view's picture once it has loaded; undefined if it can't be loaded. */
export function pictureOf(node) {
  const address = addressOf(node);
  if (!wanted.has(address)) {
    const coming = load(address).catch(() => undefined);
    wanted.set(
      address,
      coming.then((picture) => void pictures.set(address, picture)),
    );
  }
  return wanted.get(address).then(() => pictures.get(address));
}

/** Waits until no picture is loading. */
export async function allPictures() {
  const { size } = wanted;
  await Promise.all(wanted.values());
  await new Promise((done) => setTimeout(done, 100)); // the app may want others now
  if (wanted.size > size) await allPictures();
}

export function drawPicture(pen, node, width, height) {
  const picture = pictures.get(addressOf(node));
  if (!picture) return;
  const { contentFit, resizeMode, blurRadius } = node.props;
  const fit = contentFit ?? resizeMode ?? 'cover';
  const scales = [width / picture.width, height / picture.height];
  const scale = fit === 'cover' ? Math.max(...scales) : Math.min(...scales);
  const isFilled = /fill|stretch/.test(fit) || node.name === 'RNSVGImage';
  const [across, down] = isFilled ? [width, height] : [picture.width * scale, picture.height * scale];
  pen.save();
  pen.beginPath();
  pen.rect(0, 0, width, height);
  pen.clip();
  if (blurRadius) pen.filter = `blur(${blurRadius}px)`;
  pen.drawImage(picture, (width - across) / 2, (height - down) / 2, across, down);
  pen.restore();
}
