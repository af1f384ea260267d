import type { BridgeApi, ChannelBridge } from '@shared/ipc/bridge-api';

declare global {
  interface Window {
    borvik: BridgeApi;
    channelBridge: ChannelBridge;
  }
}

/** The core, as the page is given it before its own script runs. */
export const borvik = window.borvik;
export const channelBridge = window.channelBridge;
