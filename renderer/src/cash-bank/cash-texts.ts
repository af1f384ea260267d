import { texts } from '@renderer/texts/texts';
import { useTranslation } from 'react-i18next';

/** The area's texts for code outside a view. */
export const cashText = texts.getFixedT(null, 'cashbank');

export const useCashTexts = () => useTranslation('cashbank').t;
