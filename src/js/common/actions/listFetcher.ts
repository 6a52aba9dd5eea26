import type { ListPage } from "../records/ListPage";
import type { HandlerContext } from "../utils/buildActions";
import { http } from "../utils/http";
import { mustSucceed } from "../utils/mustSucceed";
import { quietly } from "./attempt";
import { placeOnScreen } from "./placeOnScreen";

type Range = Pick<ListPage<never>, "offset" | "max" | "filter">;

type ShownPage = { get<Key extends keyof Range>(key: Key): Range[Key] };

/** What of the page is asked for anew; the rest stays as it is shown. */
export type PageChange = Partial<Range>;

/** For one list that the server keeps. Of several requests only the latest one's answer counts. */
export function listFetcher<Item>(address: string) {
  const claimList = placeOnScreen();
  return async (
    context: HandlerContext,
    shown: ShownPage,
    change: PageChange,
    onFetched: (page: ListPage<Item>) => Promise<unknown>,
  ): Promise<void> => {
    const { offset = shown.get("offset"), max = shown.get("max"), filter = shown.get("filter") } = change;
    const isLatest = claimList();
    await quietly(context, async () => {
      const page = mustSucceed(await http.post<ListPage<Item>>(address, { offset, max, filter }));
      if (isLatest()) await onFetched(page);
    });
  };
}
