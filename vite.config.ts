import { fileURLToPath } from 'node:url';
import react from '@vitejs/plugin-react';
import { defineConfig } from 'vitest/config';
import client from './package.json' with { type: 'json' };

/** Where the sandbox listens when nothing else is said. */
const sandboxUrl = 'http://127.0.0.1:36080';

export default defineConfig({
  plugins: [react()],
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
        // The browser reads each file on a thread of its own, and the first screen waits for all: few
        // files of a like size come soonest. The sign-in takes along whatever stands behind it.
        codeSplitting: {
          groups: [
            { name: 'react', test: /node_modules[\\/](react|react-dom|scheduler)[\\/]/ },
            // With the theme, whose rules give way to those of the components after it.
            {
              name: 'toolkit',
              test: /(node_modules[\\/](@ionic|ionicons|@lit|@fontsource.*)|assets)[\\/]/,
            },
            { name: 'sign-in', test: /src[\\/]app[\\/]account[\\/]/ },
            // What the first screen needs stays out of what the screens behind it share, which comes in
            // one file: a screen then opens with a few files instead of eighty.
            { name: 'start', tags: ['$initial'] },
            { name: 'parts', test: /src[\\/]/, minShareCount: 3 },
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
