import type { Json } from '#/base/record';
import { CountryCodeModel } from '#/model/login';
import { pinyinInitial } from '#/utils/pinyin_initial';

export interface RegionGroup {
  tag: string;
  regions: CountryCodeModel[];
}

export const regionsOf = (told: readonly Json[]) => told.map((region) => CountryCodeModel.fromJson(region));

/** Sorted by the first letters of their names, others ("#") last. */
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
