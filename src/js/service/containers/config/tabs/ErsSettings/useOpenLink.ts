import { useState } from "react";
import type { Id } from "../../../../../common/records/people/UserRecord";

type OpenLink = { id?: Id; place: number };

/**
 * Which of the links has its page open, by its place; -1 for none. A save may take others out of the list: the page stays
 * with its link, by its id as soon as it has one.
 */
export function useOpenLink(ids: readonly (Id | undefined)[]): [place: number, open: (place: number) => void] {
  const [open, setOpen] = useState<OpenLink>({ place: 0 });
  const place = open.id === undefined ? open.place : ids.indexOf(open.id);
  const id = ids[place];
  if (open.id === undefined && id !== undefined) setOpen({ id, place });
  return [place, (chosen) => setOpen({ place: chosen })];
}
