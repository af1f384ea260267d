import { borvik } from '@renderer/bridge';
import { showToast } from '@renderer/foundation/page/toasts';
import { accepted, ipcErrorMessage } from '@renderer/foundation/requests/failures';
import { useUrpAccess } from '@renderer/foundation/rights/access';
import { type ItemOption, toItemOption } from '@renderer/foundation/transactions/item-option';
import { texts } from '@renderer/texts/texts';
import { pickerItems } from '@renderer/transactions/lines/item-picker/item-search';
import { barcodeCodeProblem, withSavedCode } from '@shared/printing/barcodes/label-queue';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { useSearchParams } from 'react-router';

const ACCESS = { modifyItem: { resource: 'ITEM', action: 'modify' } } as const;

/** The items that can get a label, the chosen one, and the way to give it a code. The address may name the item. */
export function useLabelItem() {
  const [items, setItems] = useState<readonly ItemOption[]>([]);
  const [chosenId, setChosenId] = useState<number>();
  const [generating, setGenerating] = useState(false);
  const [error, setError] = useState('');
  const { ready, allowed } = useUrpAccess(ACCESS);

  useEffect(() => {
    borvik.db.ITEMS_GET_LIST().then(
      (rows) => setItems(Array.isArray(rows) ? pickerItems(rows.map(toItemOption)) : []),
      () => showToast.error(texts.t('utilities:barcode.itemsFailed')),
    );
  }, []);

  function choose(item: ItemOption | null): void {
    setChosenId(item?.id);
    setError('');
  }

  async function generateCode({ id: itemId, itemName: name }: ItemOption): Promise<void> {
    setGenerating(true);
    setError('');
    try {
      const { code, generated } = accepted(await borvik.db.ITEMS_ASSIGN_CODE({ itemId }));
      setItems((items) => withSavedCode(items, itemId, code));
      if (generated) showToast.success(texts.t('utilities:barcode.codeSaved', { code, name }));
    } catch (failure) {
      setError(ipcErrorMessage(failure, texts.t('utilities:barcode.codeFailed')));
    }
    setGenerating(false);
  }

  const [query] = useSearchParams();
  const wanted = ready ? items.find(({ id }) => id === Number(query.get('itemId'))) : undefined;
  const handled = useRef(new Set<number>());
  const chooseWanted = useEffectEvent((item: ItemOption) => {
    choose(item);
    const needsCode = barcodeCodeProblem(item.itemCode) === 'noCode';
    if (needsCode && query.get('generate') === '1' && allowed.modifyItem) void generateCode(item);
  });
  useEffect(() => {
    if (!wanted || handled.current.has(wanted.id)) return;
    handled.current.add(wanted.id);
    chooseWanted(wanted);
  }, [wanted]);

  const item = items.find(({ id }) => id === chosenId) ?? null;
  return {
    items,
    item,
    choose,
    mayModify: allowed.modifyItem,
    generateCode,
    generating,
    error,
    clearError: () => setError(''),
  };
}
