/*
 * Measures how fast a long report table answers to searching, sorting and scrolling, and prints
 * the median and the worst time of each. It opens the report with all rows on one page, goes
 * through the rounds of search and sort, and ends with one long scroll. The clock is read inside
 * the page, so the way between this process and the browser isn't counted.
 */
import { chromium, type Page } from '@playwright/test';
import { quietFlags } from '../../host/browser';
import { raiseStage } from '../../tests/harness/stage';
import { ensureBrowser } from '../ensure-browser';

const rounds = 7;

/** From an event in the page until its effect is drawn. */
function timeOf(page: Page, selector: string, value?: string): Promise<number> {
  return page.evaluate(
    async ([target, text]) => {
      const element = document.querySelector<HTMLInputElement>(target as string);
      if (!element) throw new Error(`Nothing at ${target}`);
      const start = performance.now();
      // Only a missing value means a click. An empty text is still typed, which is how a search is
      // cleared.
      if (text === undefined) element.click();
      else {
        // Through the prototype: React overlooks a value that is set on the field itself.
        const setter = Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, 'value')?.set;
        setter?.call(element, text);
        element.dispatchEvent(new Event('input', { bubbles: true }));
      }
      await new Promise(requestAnimationFrame);
      // Frame callbacks run before the browser lays out and paints, so the clock is read in a
      // later task to take in that work too.
      await new Promise((resolve) => setTimeout(resolve));
      return performance.now() - start;
    },
    [selector, value],
  );
}

/** The frames of a fast scroll, ten lines at each. */
function framesOfScroll(page: Page): Promise<number[]> {
  return page.evaluate(async () => {
    const scroller = document.querySelector('table')?.parentElement;
    if (!scroller) throw new Error('No table');
    const frames: number[] = [];
    let last = await new Promise<number>(requestAnimationFrame);
    for (let step = 1; step <= 120; step += 1) {
      scroller.scrollTop = step * 320;
      const now = await new Promise<number>(requestAnimationFrame);
      frames.push(now - last);
      last = now;
    }
    return frames;
  });
}

/**
 * Seven rounds give index 3, the fourth smallest; 120 frames give index 60, the upper of the two
 * middle ones. No values give NaN.
 */
const median = (values: number[]) =>
  values.toSorted((a, b) => a - b)[Math.floor(values.length / 2)] ?? Number.NaN;

/** What a search, a sort and scrolling cost in a report of 20,000 rows, all on one page. */
export default async function reportGrid(): Promise<void> {
  const stage = await raiseStage();
  const browser = await chromium.launch({ executablePath: ensureBrowser(), args: quietFlags });
  try {
    const page = await browser.newPage({ viewport: { width: 1366, height: 860 } });
    await page.goto(`${stage.pageUrl}/specimens/report-table`);
    await page.getByLabel('Rows per page').selectOption('Show All');
    const measures = { search: [] as number[], sort: [] as number[] };
    for (let round = 0; round < rounds; round += 1) {
      measures.search.push(await timeOf(page, 'input[type=search]', `zenith ${round}`));
      // Cleared without being counted, so that the sort below and the next search start from all
      // rows again.
      await timeOf(page, 'input[type=search]', '');
      // Rounds 0 to 6 click the headers of columns 2 to 8, a new one each time. A column without a
      // button makes `timeOf` throw.
      measures.sort.push(await timeOf(page, `th:nth-child(${round + 2}) button`));
    }
    for (const [name, times] of Object.entries(measures)) {
      const worst = Math.max(...times).toFixed(0);
      console.log(
        `  20,000 rows: a ${name} takes ${median(times).toFixed(0)} ms, at most ${worst} ms`,
      );
    }
    const frames = await framesOfScroll(page);
    const worst = Math.max(...frames).toFixed(0);
    console.log(
      `  scrolling draws a frame in ${median(frames).toFixed(0)} ms, at most ${worst} ms`,
    );
  } finally {
    await browser.close();
    await stage.close();
  }
}
