/*
 * Gathers the answers on users from six modules into one list, in which each table stays an object
 * of its own.
 */
import { configurationAnswers } from './user/configuration';
import { evaluationAnswers } from './user/evaluations';
import { messageAnswers } from './user/messages';
import { profileAnswers } from './user/profile';
import { reportAnswers } from './user/reports';
import { standingAnswers } from './user/standing';

export const userAnswers = [
  profileAnswers,
  configurationAnswers,
  messageAnswers,
  evaluationAnswers,
  standingAnswers,
  reportAnswers,
];
