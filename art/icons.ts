import { iconIn } from './icon_sets';

/** The icons that the app draws itself, in any colour and size. Add a name, then run "npm run art". */
const NAMES = `
arrow-clockwise-bold arrow-left-bold arrow-right-bold arrows-left-right-bold backspace-fill bell-duotone bell-fill briefcase-fill camera-fill camera-rotate-fill caret-down-bold
calendar-heart-fill caret-left-bold caret-right-bold caret-up-bold chat-circle-dots-duotone chat-circle-dots-fill chat-circle-fill check-bold
check-circle-fill clock-fill coins-fill compass-duotone compass-fill copy-bold crown-simple-fill diamond-fill dots-three-bold
eye-bold eye-slash-bold fire-fill flag-fill gear-six-fill gender-female-bold gender-male-bold gift-fill hand-heart-fill hand-waving-fill
hash-bold heart-duotone heart-fill house-duotone house-fill image-bold image-fill info-fill keyboard-bold link-bold lock-simple-fill
magnifying-glass-bold map-pin-fill megaphone-fill microphone-fill microphone-slash-fill minus-bold music-notes-fill
paper-plane-right-fill pause-fill pencil-simple-fill phone-fill phone-slash-fill play-fill plus-bold power-bold question-fill
seal-check-fill share-fat-fill shield-check-fill sign-out-bold smiley-bold sparkle-fill sliders-horizontal-bold speaker-high-fill speaker-slash-fill
star-fill thumbs-up-fill trash-fill user-duotone user-fill user-plus-fill users-three-fill video-camera-fill
video-camera-slash-fill wallet-fill warning-circle-fill warning-fill wechat-logo-fill wifi-high-fill wifi-slash-fill
x-bold
`;

export function iconModule(): string {
  const lines = NAMES.trim()
    .split(/\s+/)
    .sort()
    .map((name) => {
      const paths = [...iconIn('ph', name).body.matchAll(/<path([^>]*)>/g)].map(([, attributes = '']) => {
        const path = / d="([^"]+)"/.exec(attributes)?.[1] ?? '';
        const opacity = /opacity="([^"]+)"/.exec(attributes)?.[1];
        return opacity ? `['${path}', ${Number(opacity)}]` : `['${path}']`;
      });
      return `  '${name}': [${paths.join(', ')}],`;
    });
  return `// Written by "npm run art" from the icons of Phosphor (MIT licence).
/** Outlines in a box of 256, each with its opacity unless it is full. */
export const iconPaths = {
${lines.join('\n')}
} satisfies Record<string, [path: string, opacity?: number][]>;
`;
}
