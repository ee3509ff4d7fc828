/*
 * Raises one stage for the whole run and hands its close back as teardown.
 */
import { raiseStage } from './stage';

export default async function globalSetup(): Promise<() => Promise<void>> {
  const stage = await raiseStage();
  process.env.NORVANE_TEST_PAGES = stage.pageUrl;
  process.env.NORVANE_TEST_SANDBOX = stage.sandboxUrl;
  return stage.close;
}
