import { CountryCodeModel } from '#/model/login';
import type { Json } from '#/model/record';
import { pinyinInitial } from '#/utils/pinyin_initial';

export interface RegionGroup {
  tag: string;
  regions: CountryCodeModel[];
}

const regionsOf = (told: readonly Json[]) =>
  told.flatMap((region) => {
    try {
      return [CountryCodeModel.fromJson(region)];
    } catch {
      return []; // it costs only itself
    }
  });

/** Those in common use first, as the configuration groups them; then all by the letters of their names. */
export function groupRegions(common: readonly Json[], all: readonly Json[]): RegionGroup[] {
  const tagged = regionsOf(all).map((region) => Object.assign(region, { tagIndex: pinyinInitial(region.name) }));
  const last = (tag: string) => (tag === '#' ? 1 : 0);
  tagged.sort(
    (a, b) => last(a.tagIndex) - last(b.tagIndex) || (a.tagIndex < b.tagIndex ? -1 : +(a.tagIndex > b.tagIndex)),
  );
  const groups: RegionGroup[] = [];
  for (const region of [...regionsOf(common), ...tagged]) {
    const group = groups.at(-1);
    if (group?.tag === region.tagIndex) group.regions.push(region);
    else groups.push({ tag: region.tagIndex, regions: [region] });
  }
  return groups;
}

/** Only their names are searched. */
export const searchRegions = (groups: readonly RegionGroup[], text: string) =>
  text ? groups.flatMap(({ regions }) => regions).filter(({ name }) => name.includes(text)) : [];
