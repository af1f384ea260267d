/** The rows 1 to 3 name the three additional charges of every document. */
export interface ExtraCharge {
  extraChargesId: number;
  extraChargesName: string | null;
}

export interface ExtraChargeOperations {
  EXTRA_CHARGES_GET_LIST(): ExtraCharge[];
  EXTRA_CHARGES_SAVE(charge: { name?: unknown }): ExtraCharge;
  EXTRA_CHARGES_UPDATE(charge: { id?: unknown; name?: unknown }): ExtraCharge | null;
  EXTRA_CHARGES_DELETE(charge: { id?: unknown }): void;
}
