/*
 * Types the one event-tracking request, whose declared answer is only NotConfiguredReply.
 */
import type { NotConfiguredReply } from '../answers';

export interface AnalyticsOperations {
  ANALYTICS_TRACK_EVENT(event: { eventName?: string; properties?: Record<string, unknown> }): NotConfiguredReply;
}
