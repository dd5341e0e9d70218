/*
 * Tells the gender of a face by whose picture it is, without looking at the image: a drawn
 * portrait carries its owner's id in its name, and an uploaded file is taken as that of the person
 * with the request's id.
 */
import { settings } from '#/config/settings';
import { refuse } from '../refusal';
import type { Answers } from './answers';
import { personOf } from './people';

const FEMALE = 0;
const MALE = 1;

export const faceDetectionAnswers: Answers = {
  /** There is a face in every portrait and every upload, and none in the sample landscapes. */
  'POST /user_portrait': ({ params, world }) => {
    if (params.text('token') !== settings.portraitToken) throw refuse(403, '校验失败');
    const [, folder, name = ''] = /\/sandbox\/(portrait|file)\/([^/]+)$/.exec(params.text('portrait')) ?? [];
    // parseInt stops at the first character that is no digit, so "12.png" leads to person 12.
    const drawn = folder === 'portrait' && world.people.get(Number.parseInt(name, 10));
    const owner = drawn || (world.files.has(name) && personOf(world, params.int('id')));
    // The reply's codes differ from a person's own: gender 1 becomes 0, other values become 1, and
    // null stands for no face.
    const gender = owner ? (owner.gender === 1 ? FEMALE : MALE) : null;
    return { portraits: { [params.text('portrait_names')]: { gender } } };
  },
};
