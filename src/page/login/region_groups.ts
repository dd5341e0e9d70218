import type { Json } from '#/base/record';
import { CountryCodeModel } from '#/model/login';
import { pinyinInitial } from '#/utils/pinyin_initial';

export interface RegionGroup {
  tag: string;
  regions: CountryCodeModel[];
}

/** One that can't be read costs only itself. */
export const regionsOf = (told: readonly Json[]) =>
  told.flatMap((region) => {
    try {
      return [CountryCodeModel.fromJson(region)];
    } catch {
      return [];
    }
  });

/** Under the letters of their names, "#" last. */
export function byLetter(regions: readonly CountryCodeModel[]): CountryCodeModel[] {
  const lettered = regions.map((region) => Object.assign(region, { tagIndex: pinyinInitial(region.name) }));
  const rank = ({ tagIndex }: CountryCodeModel) => (tagIndex === '#' ? '~' : tagIndex);
  return lettered.sort((a, b) => rank(a).charCodeAt(0) - rank(b).charCodeAt(0));
}

/** A group for every run of equal tags. */
export function groupRegions(regions: readonly CountryCodeModel[]): RegionGroup[] {
  const groups: RegionGroup[] = [];
  for (const region of regions) {
    const group = groups.at(-1);
    if (group?.tag === region.tagIndex) group.regions.push(region);
    else groups.push({ tag: region.tagIndex, regions: [region] });
  }
  return groups;
}
