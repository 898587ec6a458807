import { defineConfig } from 'vitest/config';

export default defineConfig({
  test: {
    include: ['web', 'server', 'learned', 'desktop', 'script'].map((place) => `${place}/**/*.test.ts`),
    // Rules are plain functions: a file that needs a page asks for one in its first line.
    environment: 'node',
    setupFiles: ['learned/danger/ear.ts'],
    testTimeout: 60_000,
  },
});
