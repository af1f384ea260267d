import type { BridgeApi, ChannelBridge } from '@shared/ipc/bridge-api';

declare global {
  interface Window {
    borvik: BridgeApi;
    channelBridge: ChannelBridge;
  }
}

/** The core, as the page is given it before its own script runs. Where there is no page, nothing is given. */
export const { borvik, channelBridge } = globalThis.window ?? {};
