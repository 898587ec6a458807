// The bridge in Electron: it stands in a world of its own, apart from the page.
import { contextBridge, ipcRenderer } from 'electron';
import { bridge } from './bridge.ts';

declare const process: { platform: string; argv: string[] };

bridge({
  ask: (channel, ...given) => ipcRenderer.invoke(channel, ...given),
  hear: (channel, heard) => void ipcRenderer.on(channel, (_, data) => heard(data)),
  give: (name, value) => contextBridge.exposeInMainWorld(name, value),
  platform: process.platform,
  args: process.argv,
});
