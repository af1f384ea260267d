import { Queries } from '@shared/settings/keys';
import { isOne } from '@shared/settings/stored-settings';
import { TxnPaymentStatusConstants } from '@shared/vocabulary/statuses';
import { isSalesman, type ReportMenuEnv } from '../catalog/catalog';
import type { FilterOverrides, OptionValue, ReportFilterOverride, ReportFilterSpec } from './filter-spec';

function filterShownToUser({ type, hideForSalesman }: ReportFilterSpec, env: ReportMenuEnv): boolean {
  const urpOn = isOne(env.setting, Queries.SETTING_URP_ENABLED);
  if (type === 'user') return urpOn && !isSalesman(env);
  return !(hideForSalesman && isSalesman(env));
}

function isOffered(spec: ReportFilterSpec, env: ReportMenuEnv): boolean {
  if (spec.feature && !env.feature(spec.feature)) return false;
  if (spec.type === 'paymentStatus') return isOne(env.setting, Queries.SETTING_BILL_TO_BILL_ENABLED);
  return filterShownToUser(spec, env);
}

function narrowFilterSpec(spec: ReportFilterSpec, env: ReportMenuEnv): ReportFilterSpec {
  const { type, options, narrowUnless } = spec;
  const only = (keeps: (value: OptionValue) => boolean) => ({
    ...spec,
    options: options?.filter(({ value }) => keeps(value)),
  });
  if (type === 'paymentStatus' && !env.feature('payment_terms_enabled')) {
    return only((value) => value !== TxnPaymentStatusConstants.OVERDUE);
  }
  return narrowUnless && !env.canCall(narrowUnless.channel)
    ? only((value) => narrowUnless.values.includes(value))
    : spec;
}

const overridden = (
  spec: ReportFilterSpec,
  { label, month, options, type }: ReportFilterOverride = {},
): ReportFilterSpec => ({
  ...spec,
  ...(label && { label, rawLabel: true }),
  ...(month && { month }),
  ...(options && { options }),
  ...(type && { type }),
});

/** The filters of a report as this company and this user get them. */
export function offeredSpecs(
  specs: readonly ReportFilterSpec[],
  env: ReportMenuEnv,
  overrides: FilterOverrides = {},
): ReportFilterSpec[] {
  return specs
    .filter((spec) => isOffered(spec, env) && !overrides[spec.key]?.hidden)
    .map((spec) => overridden(narrowFilterSpec(spec, env), overrides[spec.key]));
}
