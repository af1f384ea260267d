import { type InvoiceTheme, themeEntry, themeFromSettings } from '@shared/printing/themes';
import { usePrintValue } from '../model/use-settings';

export const useInvoiceTheme = (): InvoiceTheme => usePrintValue((get) => themeEntry(themeFromSettings(get))!);
