/*
 * Covers both sources of slides: an operator's list, whose texts are translated where the app
 * knows the key, and the built-in four when that list is missing or empty.
 */
import { createCustomSlidesList } from '#/backend/tutorials';
import { slidesOf } from './slides';

test('an operator’s slide shows the translation where there is one, else its own text', () => {
  const [slide] = slidesOf(
    createCustomSlidesList([
      {
        title: 'Motor',
        description: 'Leise.',
        translationKeys: { title: 'Tutorial.slide01', description: 'Tutorial.noSuchText' },
      },
    ]),
  );
  expect(slide).toEqual({ title: 'Electric Engine', description: 'Leise.', image: undefined });
});

// Both values count as no slides: `slidesOf` tests the length.
test.each([undefined, []])('without slides (%j) the app introduces itself', (slides) => {
  expect(slidesOf(slides).map(({ title }) => title)).toEqual([
    'Electric Engine',
    'Safety first',
    'Dead Easy',
    'Welcome to our service',
  ]);
});
