const hourOf = (minute: number) => Math.floor(minute / 60);
const within = (offered: number[], hour?: number) =>
  offered.filter((minute) => hourOf(minute) === hour).map((minute) => minute % 60);

/** The time that both wheels show: the chosen one, or the nearest that is offered in its place. */
export function settle(offered: number[], chosen?: number | null) {
  const hours = [...new Set(offered.map(hourOf))];
  const wanted = chosen == null ? undefined : hourOf(chosen);
  const hour = wanted !== undefined && hours.includes(wanted) ? wanted : hours[0];
  const minutes = within(offered, hour);
  const isOffered = chosen != null && hour === wanted && minutes.includes(chosen % 60);
  return { hours, hour, minutes, minute: isOffered ? chosen % 60 : minutes[0] };
}

/** The time after a turn to another hour. The minute stays where it can. */
export function turnHour(offered: number[], hour: number, minute: number) {
  const minutes = within(offered, hour);
  return hour * 60 + (minutes.includes(minute) ? minute : (minutes[0] ?? 0));
}
