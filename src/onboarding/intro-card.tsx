/** A whole screen that introduces one thing and offers to begin with it. */
export { InfoDialog as IntroCard } from '#/components/legacy';
