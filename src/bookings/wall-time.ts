import { formatDateString } from '#/foundation/dates';

/** The pattern that the backend reads as a place's own clock: "2025-03-07T10:00:00", without an offset. */
export const WALL_TIME = "yyyy-MM-dd'T'HH:mm:ss";

/** The date by the phone's clock, without an offset. @public */
export const formatWithoutTZ = (date: Date | number | string) => String(formatDateString(date, WALL_TIME));
