/** The rows that a new company file starts with: table, columns, rows. Ids count from 1 in the order given. */
export const seedRows: readonly {
  table: string;
  columns: readonly string[];
  rows: readonly (readonly (string | number)[])[];
}[] = [
  { table: 'kb_party_groups', columns: ['party_group_name'], rows: [['General']] },
  {
    table: 'kb_names',
    columns: ['full_name', 'name_type', 'amount', 'name_expense_type'],
    rows: [
      ['Petrol', 2, 0, '1'],
      ['Transport', 2, 0, '1'],
      ['Salary', 2, 0, '2'],
      ['Rent', 2, 0, '2'],
      ['Tea', 2, 0, '2'],
    ],
  },
  { table: 'kb_item_categories', columns: ['item_category_name'], rows: [['General']] },
  {
    table: 'kb_item_units',
    columns: ['unit_name', 'unit_short_name', 'unit_full_name_editable', 'unit_deletable'],
    rows: [
      ['BAGS', 'Bag', 0, 0],
      ['BOX', 'Box', 0, 0],
      ['BOTTLES', 'Btl', 0, 0],
      ['BUNDLES', 'Bdl', 0, 0],
      ['CANS', 'Can', 0, 0],
      ['CARTONS', 'Ctn', 0, 0],
      ['DOZENS', 'Dzn', 0, 0],
      ['GRAMMES', 'Gm', 0, 0],
      ['KILOGRAMS', 'Kg', 0, 0],
      ['LITRE', 'Ltr', 0, 0],
      ['MILILITRE', 'Ml', 0, 0],
      ['METERS', 'Mtr', 0, 0],
      ['NUMBERS', 'Nos', 0, 0],
      ['PACKS', 'Pac', 0, 0],
      ['PIECES', 'Pcs', 0, 0],
      ['PAIRS', 'Prs', 0, 0],
      ['QUINTAL', 'Qtl', 0, 0],
      ['ROLLS', 'Rol', 0, 0],
      ['SQUARE FEET', 'Sqf', 0, 0],
      ['SQUARE METERS', 'Sqm', 0, 0],
      ['TABLETS', 'Tbs', 0, 0],
    ],
  },
  {
    table: 'kb_item_units_mapping',
    columns: ['base_unit_id', 'secondary_unit_id', 'conversion_rate'],
    rows: [
      [9, 8, 1000],
      [8, 9, 0.001],
      [10, 11, 1000],
      [11, 10, 0.001],
      [9, 17, 0.01],
      [17, 9, 100],
      [7, 15, 12],
      [7, 13, 12],
    ],
  },
  {
    table: 'kb_custom_fields',
    columns: ['custom_field_display_name', 'custom_field_type', 'custom_field_visibility'],
    rows: [
      ['Transport Name', 1, 0],
      ['Vehicle Number', 1, 0],
      ['Delivery Date', 1, 0],
      ['Delivery Location', 1, 0],
      ['Field 5', 1, 0],
      ['Field 6', 1, 0],
    ],
  },
  {
    table: 'kb_paymentTypes',
    columns: ['paymentType_type', 'paymentType_name'],
    rows: [
      ['CASH', 'Cash'],
      ['CHEQUE', 'Cheque'],
    ],
  },
  {
    table: 'kb_payment_terms',
    columns: ['term_name', 'term_days', 'is_default'],
    rows: [
      ['Due on Receipt', 0, 1],
      ['Net 15', 15, 0],
      ['Net 30', 30, 0],
      ['Net 45', 45, 0],
      ['Net 60', 60, 0],
    ],
  },
  { table: 'kb_extra_charges', columns: ['extra_charges_name'], rows: [['Shipping'], ['Packaging'], ['Adjustment']] },
];
