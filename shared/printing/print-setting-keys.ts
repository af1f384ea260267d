/** The settings that affect printed documents, apart from those recognised by their key's name. Spelt as stored. */

import { featureKeys } from '../settings/feature-switches';
import { Queries, type SettingKey } from '../settings/keys';
import { UTILITY_SETTING_KEYS } from '../settings/utility-settings';
import { ADDITIONAL_CESS_COLUMN, type ColumnSettings, ITEM_COLUMNS, UNIT_COLUMN } from './item-columns';
import { TERMS_BY_TYPE } from './terms';

/** Stored without the prefix that the other keys have. */
export const PARTY_DETAILS_KEY = 'PRINTPARTYDETAILSONINVOICE';
/** Sent with every document, though nothing reads it. */
const OLDER_MODEL_NAME_KEY = 'BORVIK.ITEMMODELNUMBERVALUE';

const ITEM_TABLE_SETTING_KEYS = [...ITEM_COLUMNS, UNIT_COLUMN, ADDITIONAL_CESS_COLUMN]
  .flatMap(({ ratioKey, headerKey, detailKey }: ColumnSettings) => [ratioKey, headerKey, detailKey])
  .filter((key) => key !== undefined);

/** What else the renderers read. */
const PIPELINE_SETTING_KEYS: SettingKey[] = [
  'BORVIK.ADDITIONALCESSONITEMENABLED',
  'BORVIK.COMPANYNUMBERONTXNPDF',
  'BORVIK.DEFALUTPRINTER',
  'BORVIK.DISABLEINVOICEPREVIEW',
  'BORVIK.ENABLEOPENDRAWERCOMMAND',
  'BORVIK.ENABLEPLACEOFSUPPLY',
  'BORVIK.ENABLEREVERSECHARGE',
  'BORVIK.EXTRASPACEONTXNPDF',
  'BORVIK.HSNSACENABLED',
  'BORVIK.ITEMEXPIRYDATETYPE',
  'BORVIK.ITEMMANUFACTURINGDATETYPE',
  'BORVIK.ITEMSERIALNUMBERVALUE',
  'BORVIK.ITEMUNITENABLED',
  'BORVIK.ITEMWISEDISCOUNTENABLED',
  'BORVIK.ITEMWISETAXENABLED',
  'BORVIK.MINITEMROWSONTXNPDF',
  'BORVIK.PAYMENTTERMENABLED',
  'BORVIK.SETTINGENABLEAUTOCUTPAPER',
  'BORVIK.SETTINGPRINTTAXDETAILS',
  'BORVIK.SETTINGSIGNATURETEXT',
  'BORVIK.SHOWBALANCEAMOUNTOFTRANSACTION',
  'BORVIK.SHOWRECEIVEDAMOUNTOFTRANSACTION',
  'BORVIK.SHOWRETURNBALANCEOFPARTY',
  'BORVIK.SIGNATUREENABLED',
  'BORVIK.TAXABLEITEMPRICEENABLED',
  'BORVIK.TAXINVOICEENABLED',
  'BORVIK.TERMSANDCONDITIONS',
  'BORVIK.TXNTHERMALTHEME',
  'BORVIK.TXNTIMEENABLED',
  'BORVIK.USEESCPOSCODESINTHERMALPRINTER',
  Queries.SETTING_SERIAL_NUMBER_HEADER,
  Queries.WRONG_SETTING_SERIAL_NUMBER_HEADER,
];

export const PRINT_SETTING_KEYS: ReadonlySet<string> = new Set([
  PARTY_DETAILS_KEY,
  OLDER_MODEL_NAME_KEY,
  'invoice_theme',
  'printer_type',
  ...featureKeys('gst_enabled'),
  ...featureKeys('tin_number_enabled'),
  ...Object.values(UTILITY_SETTING_KEYS),
  ...ITEM_TABLE_SETTING_KEYS,
  ...TERMS_BY_TYPE.map(({ textKey }) => textKey),
  ...PIPELINE_SETTING_KEYS,
]);
