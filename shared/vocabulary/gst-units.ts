/** A unit as GST returns and e-way bills name it. */
class GSTRUnit {
  constructor(
    readonly shortName: string,
    readonly fullName: string,
  ) {}

  /**
   * Joins both names with a hyphen, so the unit BAGS gives "BAG-BAGS". It is worked out on each
   * read and sits on the class, so a spread copy of a unit loses it.
   */
  get GSTFormatString(): string {
    return `${this.shortName}-${this.fullName}`;
  }
}

/** Item units are stored and matched under these full names, letter for letter. */
const Units = {
  BAGS: new GSTRUnit('BAG', 'BAGS'),
  BALE: new GSTRUnit('BAL', 'BALE'),
  BUNDLES: new GSTRUnit('BDL', 'BUNDLES'),
  BUCKLES: new GSTRUnit('BKL', 'BUCKLES'),
  BILLION_OF_UNITS: new GSTRUnit('BOU', 'BILLION OF UNITS'),
  BOX: new GSTRUnit('BOX', 'BOX'),
  BOTTLES: new GSTRUnit('BTL', 'BOTTLES'),
  BUNCHES: new GSTRUnit('BUN', 'BUNCHES'),
  CANS: new GSTRUnit('CAN', 'CANS'),
  CUBIC_METERS: new GSTRUnit('CBM', 'CUBIC METERS'),
  CUBIC_CENTIMETERS: new GSTRUnit('CCM', 'CUBIC CENTIMETERS'),
  CENTIMETERS: new GSTRUnit('CMS', 'CENTIMETERS'),
  CARTONS: new GSTRUnit('CTN', 'CARTONS'),
  DOZENS: new GSTRUnit('DOZ', 'DOZENS'),
  DRUMS: new GSTRUnit('DRM', 'DRUMS'),
  GREAT_GROSS: new GSTRUnit('GGK', 'GREAT GROSS'),
  GRAMMES: new GSTRUnit('GMS', 'GRAMMES'),
  GROSS: new GSTRUnit('GRS', 'GROSS'),
  GROSS_YARDS: new GSTRUnit('GYD', 'GROSS YARDS'),
  KILOGRAMS: new GSTRUnit('KGS', 'KILOGRAMS'),
  KILOLITRE: new GSTRUnit('KLR', 'KILOLITRE'),
  LITRE: new GSTRUnit('LTR', 'LITRE'),
  KILOMETRE: new GSTRUnit('KME', 'KILOMETRE'),
  MILILITRE: new GSTRUnit('MLT', 'MILILITRE'),
  METERS: new GSTRUnit('MTR', 'METERS'),
  METRIC_TON: new GSTRUnit('MTS', 'METRIC TON'),
  NUMBERS: new GSTRUnit('NOS', 'NUMBERS'),
  PACKS: new GSTRUnit('PAC', 'PACKS'),
  PIECES: new GSTRUnit('PCS', 'PIECES'),
  PAIRS: new GSTRUnit('PRS', 'PAIRS'),
  QUINTAL: new GSTRUnit('QTL', 'QUINTAL'),
  ROLLS: new GSTRUnit('ROL', 'ROLLS'),
  SETS: new GSTRUnit('SET', 'SETS'),
  SQUARE_FEET: new GSTRUnit('SQF', 'SQUARE FEET'),
  SQUARE_METERS: new GSTRUnit('SQM', 'SQUARE METERS'),
  SQUARE_YARDS: new GSTRUnit('SQY', 'SQUARE YARDS'),
  TABLETS: new GSTRUnit('TBS', 'TABLETS'),
  TEN_GROSS: new GSTRUnit('TGM', 'TEN GROSS'),
  THOUSANDS: new GSTRUnit('THD', 'THOUSANDS'),
  TONNES: new GSTRUnit('TON', 'TONNES'),
  TUBES: new GSTRUnit('TUB', 'TUBES'),
  US_GALLONS: new GSTRUnit('UGS', 'US GALLONS'),
  UNITS: new GSTRUnit('UNT', 'UNITS'),
  YARDS: new GSTRUnit('YDS', 'YARDS'),
  OTHERS: new GSTRUnit('OTH', 'OTHERS'),
} as const;

/**
 * Both methods read the same table, so a unit added there joins the mapping and can be found by
 * its full name. Its place in the table is its place in the mapping. Full names must stay unique,
 * as the search stops at the first match.
 */
export const GSTRUnits = {
  Units,

  /** The units that every company file is topped up with, in this order. */
  getUnitMappingForDBMigrationFor28(): Map<string, readonly [shortName: string, fullName: string]> {
    // OTHERS is only the fallback for unknown names, so it is taken out before the mapping is
    // built.
    const { OTHERS, ...named } = Units;
    // Keys are the property names, with underscores, while the pair holds the names themselves:
    // CUBIC_METERS leads to "CBM" and "CUBIC METERS".
    return new Map(Object.entries(named).map(([key, unit]) => [key, [unit.shortName, unit.fullName]]));
  },

  /** A unit of the user's own naming travels as "OTH". */
  getGSTRUnitByUnitName(fullName?: string | null): GSTRUnit {
    // A missing name becomes an empty text, which equals no full name and so ends at OTHERS.
    const name = (fullName ?? '').toUpperCase();
    // Only full names count: "Bags" finds BAGS, but the short name "BAG" gives OTHERS.
    return Object.values(Units).find((unit) => unit.fullName === name) ?? Units.OTHERS;
  },
};
