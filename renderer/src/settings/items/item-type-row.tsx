import { borvik } from '@renderer/bridge';
import { ConfirmDialog } from '@renderer/foundation/forms/dialogs';
import { showToast } from '@renderer/foundation/page/toasts';
import { accepted } from '@renderer/foundation/requests/failures';
import { useAction } from '@renderer/foundation/requests/use-action';
import { useLast } from '@renderer/foundation/state/use-last';
import {
  ITEM_SETTING_PRODUCT,
  ITEM_SETTING_PRODUCT_AND_SERVICE,
  ITEM_SETTING_SERVICE,
  ItemType,
  itemSettingType,
} from '@shared/items/item-types';
import { Queries } from '@shared/settings/keys';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { usePageValue, useSettingsModel } from '../model/use-settings';
import { choicesOf, PickRow } from '../rows/choice-row';

const CHOICES = [ITEM_SETTING_PRODUCT, ITEM_SETTING_SERVICE, ITEM_SETTING_PRODUCT_AND_SERVICE].map(String);

/** A business that sells only one kind has its items of the other kind converted. */
const CONVERSIONS: Readonly<Record<string, { from: 'services' | 'products'; to: 1 | 3 } | undefined>> = {
  [ITEM_SETTING_PRODUCT]: { from: 'services', to: ItemType.ITEM_TYPE_INVENTORY },
  [ITEM_SETTING_SERVICE]: { from: 'products', to: ItemType.ITEM_TYPE_SERVICE },
};

export function ItemTypeRow() {
  const { t } = useTranslation('settings');
  const { saveSettingsNow } = useSettingsModel();
  const sells = itemSettingType(usePageValue(Queries.SETTING_ITEM_TYPE));
  const [question, setQuestion] = useState<{ choice: string; text: string; to: 1 | 3 }>();
  const { busy, run } = useAction();
  const failed = t('items.typeFailed');
  const nameOf = (choice: string) => t(`items.types.${choice}`);
  const saveItemType = (choice: string) => saveSettingsNow({ [Queries.SETTING_ITEM_TYPE]: choice });

  const chooseItemType = (choice: string) =>
    run(failed, async () => {
      const counts = accepted(await borvik.db.ITEMS_COUNT_BY_TYPE());
      const conversion = CONVERSIONS[choice];
      if (!conversion || counts[conversion.from] === 0) return void (await saveItemType(choice));
      setQuestion({
        choice,
        to: conversion.to,
        text: t(`items.convert.${conversion.from}`, { count: counts[conversion.from] }),
      });
    });

  const convert = ({ choice, to }: NonNullable<typeof question>) =>
    run(failed, async () => {
      setQuestion(undefined);
      const { count } = accepted(await borvik.db.ITEMS_CONVERT_TYPE({ to }));
      if (await saveItemType(choice)) return;
      showToast.error(t('items.convertedOnly', { count, type: nameOf(choice) }));
    });

  return (
    <>
      <PickRow
        indent
        id="settings-item-type"
        settings={[Queries.SETTING_ITEM_TYPE]}
        value={String(sells)}
        choices={choicesOf(CHOICES, nameOf)}
        onPick={chooseItemType}
      />
      <ConfirmDialog
        open={Boolean(question)}
        busy={busy}
        title={t('items.typeTitle')}
        message={useLast(question)?.text}
        onConfirm={() => question && convert(question)}
        onCancel={() => setQuestion(undefined)}
      />
    </>
  );
}
