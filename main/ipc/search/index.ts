/*
 * Answers the global search request by running the text and limit on the open company's data
 * source, and exports the area's channels and registration.
 */
import { getRequiredDataSource } from '@main/db/data-source';
import { searchGlobal } from '@main/repositories/search/search-global';
import { defineArea } from '../area';

const area = defineArea({ SEARCH_GLOBAL: (text, limit) => searchGlobal(getRequiredDataSource(), text, limit) });

export const IMPLEMENTED_SEARCH_CHANNELS = area.channels;
export const registerSearchIpcHandlers = area.register;
