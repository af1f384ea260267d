/*
 * Picks one step at random from those that buy, sell, return, correct, delete or count tracked
 * goods, and runs it on the shop. The steps share the shop's record and books, so one must be
 * awaited before the next begins.
 */
import {
  buyMedicine,
  correctBatch,
  correctBillOfMedicine,
  correctSaleOfMedicine,
  deleteMedicine,
  sellMedicine,
  takeMedicineBack,
} from './medicine';
import {
  buyPhones,
  copySaleOfPhones,
  correctBillOfPhones,
  correctSaleOfPhones,
  deletePhones,
  sellPhones,
  sendPhonesBack,
  takePhonesBack,
} from './phones';
import type { Shop } from './shop';
import { sendAnyMedicineBack, sendAnyPhoneBack } from './stock-sent-back';
import { countMedicine, countPhones } from './stock-takes';

const STEPS: readonly (readonly [weight: number, step: (shop: Shop) => Promise<void>])[] = [
  [4, buyPhones],
  [5, sellPhones],
  [2, copySaleOfPhones],
  [4, takePhonesBack],
  [1, sendPhonesBack],
  [4, correctSaleOfPhones],
  [2, correctBillOfPhones],
  [2, deletePhones],
  [3, buyMedicine],
  [6, sellMedicine],
  [3, takeMedicineBack],
  [3, correctSaleOfMedicine],
  [2, correctBatch],
  [2, correctBillOfMedicine],
  [2, deleteMedicine],
  [2, countMedicine],
  [2, countPhones],
  [1, sendAnyMedicineBack],
  [1, sendAnyPhoneBack],
];
/**
 * Each step is repeated as often as its weight says, so weights must be whole numbers. Of the 51
 * entries sellMedicine has 6, sendAnyPhoneBack 1.
 */
const LOTS = STEPS.flatMap(([weight, step]) => Array.from({ length: weight }, () => step));

/** Something happens to goods that are known piece by piece, or batch by batch. */
export const tradeTrackedGoods = (shop: Shop): Promise<void> => shop.random.pick(LOTS)(shop);
