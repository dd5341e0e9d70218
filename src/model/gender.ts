import { parseMember } from '#/base/record';

/** The index of a gender is also the seat of a guest in a room for three. */
export enum Gender {
  unknown,
  female,
  male,
}

export const parseGender = (value: unknown): Gender => parseMember(Gender, value);
