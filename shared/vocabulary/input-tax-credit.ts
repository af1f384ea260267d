/** Whether the tax paid on a purchase, or on one of its lines, can be claimed back. */
export const TxnITCConstants = {
  ITC_ELIGIBLE: 0,
  ITC_INELIGIBLE_17_5: 1,
  ITC_INELIGIBLE_OTHERS: 2,
  ITC_ELIGIBLE_GOODS: 3,
} as const;

export const isItcEligible = (code: number): boolean =>
  code === TxnITCConstants.ITC_ELIGIBLE || code === TxnITCConstants.ITC_ELIGIBLE_GOODS;

export const isItcIneligible = (code: number): boolean =>
  code === TxnITCConstants.ITC_INELIGIBLE_17_5 || code === TxnITCConstants.ITC_INELIGIBLE_OTHERS;
