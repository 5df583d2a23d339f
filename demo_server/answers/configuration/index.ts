/*
 * Joins the answers of the configuration pages, from drivers to sub-users, into one table for the
 * caller to use.
 */
import { merge } from '../../context';
import { driverAnswers } from './drivers';
import { fuelProfileAnswers } from './fuel_profiles';
import { scoreAnswers } from './score_settings';
import { securityRuleAnswers } from './security_rules';
import { subUserAnswers } from './sub_users';

export const answers = merge(driverAnswers, fuelProfileAnswers, scoreAnswers, securityRuleAnswers, subUserAnswers);
