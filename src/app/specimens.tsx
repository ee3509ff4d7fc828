import { type ComponentType, lazy, Suspense } from 'react';

type Specimen = () => Promise<{ default: ComponentType }>;

/** Builds for development and for the browser flows have them; a product build leaves them out. */
export const hasSpecimens = import.meta.env.DEV || import.meta.env.MODE === 'test';

const pages = new Map<string, ComponentType>(
  hasSpecimens
    ? Object.entries(import.meta.glob('/src/**/*.specimen.tsx') as Record<string, Specimen>).map(
        ([file, load]) => [file.replace(/^.*\/|\.specimen\.tsx$/g, ''), lazy(load)],
      )
    : [],
);

/** Stands at `/specimens/{name}` and shows the piece whose `{name}.specimen.tsx` lies beside it. */
export function SpecimenPage() {
  const Page = pages.get(window.location.pathname.split('/')[2] ?? '');
  if (Page) {
    return (
      <Suspense>
        <Page />
      </Suspense>
    );
  }
  return (
    <ul>
      {[...pages.keys()].sort().map((each) => (
        <li key={each}>
          <a href={`/specimens/${each}`}>{each}</a>
        </li>
      ))}
    </ul>
  );
}
