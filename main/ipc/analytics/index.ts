import { defineArea } from '../area';
import { notConfigured } from '../not-configured';

const area = defineArea({
  ANALYTICS_TRACK_EVENT({ eventName }) {
    console.log('[Analytics Event]', eventName);
    return notConfigured('Analytics provider is not configured; event was logged locally only.');
  },
});

export const IMPLEMENTED_ANALYTICS_CHANNELS = area.channels;
export const registerAnalyticsIpcHandlers = area.register;
