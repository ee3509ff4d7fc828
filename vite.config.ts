import { fileURLToPath } from 'node:url';
import react from '@vitejs/plugin-react';
import type { Plugin } from 'vite';
import { defineConfig } from 'vitest/config';
import client from './package.json' with { type: 'json' };

/** Where the sandbox listens when nothing else is said. */
const sandboxUrl = 'http://127.0.0.1:36080';

/**
 * The sign-in screen has a file of its own, known only once the client runs. Named in the page, it comes
 * together with the client.
 */
const signInNamedInPage: Plugin = {
  name: 'sign-in-named-in-page',
  transformIndexHtml: {
    order: 'post',
    handler(html, { bundle = {} }) {
      const screen = Object.values(bundle).find(
        (file) => file.type === 'chunk' && file.facadeModuleId?.endsWith('/LoginScreen.tsx'),
      );
      if (screen?.type !== 'chunk') return [];
      const files = new Set([screen.fileName]);
      const styles = new Set<string>();
      // It grows while it is gone through, until it holds whatever stands behind the screen.
      for (const name of files) {
        const file = bundle[name];
        if (file?.type !== 'chunk') continue;
        for (const each of file.imports) files.add(each);
        for (const each of file.viteMetadata?.importedCss ?? []) styles.add(each);
      }
      return [...files, ...styles]
        .filter((name) => !html.includes(name))
        .map((name) => ({
          tag: 'link',
          injectTo: 'head',
          attrs: {
            rel: name.endsWith('.css') ? 'stylesheet' : 'modulepreload',
            crossorigin: true,
            href: `/${name}`,
          },
        }));
    },
  },
};

export default defineConfig({
  plugins: [react(), signInNamedInPage],
  publicDir: 'assets/public',
  resolve: { alias: { '@': fileURLToPath(new URL('./src', import.meta.url)) } },
  define: {
    __SERVICE_URL__: JSON.stringify(process.env.NORVANE_SERVICE_URL ?? sandboxUrl),
    __PRODUCT_SITE__: JSON.stringify(process.env.NORVANE_PRODUCT_SITE ?? 'norvane.example'),
    __AVATAR_SERVICE__: JSON.stringify(process.env.NORVANE_AVATAR_SERVICE ?? ''),
    __GST_PROVIDER__: JSON.stringify(process.env.NORVANE_GST_PROVIDER ?? ''),
    __STORE_PAGE__: JSON.stringify(process.env.NORVANE_STORE_PAGE ?? ''),
    __DEFAULT_USER_PASSWORD__: JSON.stringify(process.env.NORVANE_DEFAULT_USER_PASSWORD ?? ''),
    __APP_VERSION__: JSON.stringify(client.version),
  },
  build: {
    target: 'es2023',
    chunkSizeWarningLimit: 1000,
    rolldownOptions: {
      // The toolkit's modules do nothing until a screen uses them, but their package does not say
      // so, and the first screen would load all eighty components.
      treeshake: {
        moduleSideEffects: (id) => !/node_modules\/(@ionic|ionicons)\/.*\.js$/.test(id),
      },
      output: {
        // The browser reads each file on a thread of its own, and the first screen waits for all.
        codeSplitting: {
          groups: [
            { name: 'react', test: /node_modules[\\/](react|react-dom|scheduler)[\\/]/ },
            { name: 'toolkit', test: /node_modules[\\/](@ionic|ionicons|@lit)[\\/]/ },
          ],
        },
      },
    },
  },
  test: {
    include: ['{src,host,sandbox,scripts}/**/*.test.{ts,tsx}'],
    // Firms keep their books by the Indian calendar; a machine in UTC would hide a wrong date.
    env: { TZ: 'Asia/Kolkata' },
    // The first test of a file makes the sample books, which takes a while on a busy machine.
    testTimeout: 20_000,
  },
});
