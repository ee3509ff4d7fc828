import { loadedApart } from './load-ahead';

const menu = loadedApart(async () => ({ default: (await import('./SideMenu')).SideMenu }));
const tabs = loadedApart(async () => ({
  default: (await import('./navigation/BottomTabs')).BottomTabs,
}));
const chat = loadedApart(async () => ({
  default: (await import('@/assistant/AskCorvelChat')).AskCorvelChat,
}));

/** What stands around the screens of an open firm. Whoever signs in first does not wait for it. */
export const firmFrame = {
  SideMenu: menu.Component,
  BottomTabs: tabs.Component,
  AskCorvelChat: chat.Component,
  async load(): Promise<void> {
    await Promise.all([menu, tabs, chat].map((part) => part.loadAhead()));
  },
  /** For later, once the screen that is being drawn now has had its time. */
  async loadAhead(): Promise<void> {
    await new Promise((drawn) => setTimeout(drawn, 500));
    await firmFrame.load();
  },
};
