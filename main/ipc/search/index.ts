import { searchGlobal } from '@main/repositories/search/search-global';
import { defineArea } from '../area';

const area = defineArea({ SEARCH_GLOBAL: searchGlobal });

export const IMPLEMENTED_SEARCH_CHANNELS = area.channels;
export const registerSearchIpcHandlers = area.register;
