/*
 * Builds the gallery folder once, hands its path to the tests as galleryFolder, and returns the
 * teardown that deletes it afterwards.
 */
import { rmSync } from 'node:fs';
import type { TestProject } from 'vitest/node';
import { buildGallery } from './gallery';

declare module 'vitest' {
  interface ProvidedContext {
    galleryFolder: string;
  }
}

/** Before the first whole-program test. */
export default function setUp(project: TestProject) {
  const folder = buildGallery();
  project.provide('galleryFolder', folder);
  return () => rmSync(folder, { recursive: true, force: true });
}
