/*
 * Draws the price, tax, wholesale, cess and discount fields of the item form. It holds no state of
 * its own: values and changes go through the form object, and the company's switches, the item's
 * type and the user's rights decide which fields appear. The discount's type and number are drawn
 * together because changing one resets the other.
 */
import InputAdornment from '@mui/material/InputAdornment';
import { ChoiceField } from '@renderer/foundation/forms/choice-field';
import { FIELD_NEW_ROW, FieldsBody } from '@renderer/foundation/forms/forms';
import { AmountTextField, NumericTextField, QuantityTextField } from '@renderer/foundation/forms/numeric-fields';
import { NumericFilters } from '@renderer/foundation/forms/numeric-filters';
import { ITEM_DISCOUNT_AMOUNT, ITEM_DISCOUNT_PERCENT } from '@shared/items/discount';
import { ItemType } from '@shared/items/item-types';
import { useTranslation } from 'react-i18next';
import { chosenField, typedField } from './item-fields';
import { isProduct } from './item-rules';
import type { ItemFormState } from './use-item-form';

export function PricingTab({ form }: { form: ItemFormState }) {
  const { t } = useTranslation('items');
  const { switches } = form;
  const product = isProduct(form.values);
  // The same test as in pricesOf, which leaves the purchase price out of the request when this is
  // false. Change both together.
  const showsCost = product && form.allowed.purchasePrice;
  // Shared by the sale and the purchase price. Loaded values fit these two choices, since any
  // stored type other than inclusive is read as exclusive.
  const taxTypes = [
    { id: ItemType.ITEM_TXN_TAX_EXCLUSIVE, name: t('form.excludingTax') },
    { id: ItemType.ITEM_TXN_TAX_INCLUSIVE, name: t('form.includingTax') },
  ];
  // Switches hide fields without clearing their values. A hidden field keeps what was loaded, and
  // the request simply does not mention it. The tax code and the sale tax type also apply to
  // services, whereas cess and the purchase fields need a product.
  return (
    <FieldsBody refusals={form.refusals}>
      <AmountTextField label={t('form.salePrice')} {...typedField(form, 'salePrice')} />
      {switches.tax && (
        <ChoiceField label={t('form.salePriceTaxType')} choices={taxTypes} {...chosenField(form, 'saleTaxType')} />
      )}
      {showsCost && <AmountTextField label={t('form.purchasePrice')} {...typedField(form, 'purchasePrice')} />}
      {showsCost && switches.tax && (
        <ChoiceField
          label={t('form.purchasePriceTaxType')}
          choices={taxTypes}
          {...chosenField(form, 'purchaseTaxType')}
        />
      )}
      {switches.tax && (
        <ChoiceField
          label={t('form.taxRate')}
          none={t('form.taxNone')}
          choices={form.taxCodes}
          {...chosenField(form, 'taxId')}
        />
      )}
      {switches.wholesale && (
        <>
          <AmountTextField
            label={t('form.wholesalePrice')}
            {...typedField(form, 'wholesalePrice')}
            sx={FIELD_NEW_ROW}
          />
          <QuantityTextField
            label={t('form.wholesaleMinQty')}
            helperText={t('form.wholesaleMinQtyHelp')}
            {...typedField(form, 'wholesaleMinQty')}
          />
        </>
      )}
      {switches.cess && product && <AmountTextField label={t('form.additionalCess')} {...typedField(form, 'cess')} />}
      {switches.discount && <DiscountFields form={form} />}
    </FieldsBody>
  );
}

/**
 * Choosing another type empties the number in the same change, so that 10 percent never turns into
 * an amount of 10. Two separate changes would leave a moment in which the old number stands beside
 * the new type.
 */
function DiscountFields({ form }: { form: ItemFormState }) {
  const { t } = useTranslation('items');
  const { values } = form;
  // Decides both the filter for typing and the % sign. Any type other than percent is treated as
  // an amount.
  const isPercent = values.discountType === ITEM_DISCOUNT_PERCENT;
  // The number field has the type as its key, so React builds it anew when the type changes, and
  // whatever it kept for itself goes with the old one. The choice field has no such key and stays
  // in place.
  return (
    <>
      <ChoiceField
        label={t('form.discountType')}
        choices={[
          { id: ITEM_DISCOUNT_PERCENT, name: t('form.discountPercent') },
          { id: ITEM_DISCOUNT_AMOUNT, name: t('form.discountAmount') },
        ]}
        value={values.discountType}
        onChange={(discountType) => form.change({ discountType, discount: '' })}
        sx={FIELD_NEW_ROW}
      />
      <NumericTextField
        // What was wrong with a percentage says nothing of an amount.
        key={values.discountType}
        label={t('form.discountOnSalePrice')}
        filter={isPercent ? NumericFilters.share() : NumericFilters.amount()}
        {...typedField(form, 'discount')}
        slotProps={{ input: { endAdornment: isPercent && <InputAdornment position="end">%</InputAdornment> } }}
      />
    </>
  );
}
