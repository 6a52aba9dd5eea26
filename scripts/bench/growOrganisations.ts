import type { Page } from "@playwright/test";
import type { OrganisationStructure } from "../../src/js/common/records/administration/OrganisationTree";
import { changeAnswers } from "./changeAnswers";

const PRACTICES = 7000;

/** Gives the tree of the system's administrators as many practices as there are in the country. */
export async function growOrganisations(page: Page): Promise<void> {
  await changeAnswers<OrganisationStructure>(page, "**/api/admin/users/structure?*", ({ ccgs = [] }) => {
    for (const { key, children } of ccgs) {
      const practices = children?.find((group) => group.key === `${key}/practices`);
      practices?.children?.push(
        ...Array.from({ length: PRACTICES / ccgs.length }, (_, index) => ({
          key: `${key}/practices/${10_000 + index}`,
          title: `Practice ${index + 1}`,
        })),
      );
    }
  });
}
