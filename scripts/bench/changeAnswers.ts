import type { Page } from "@playwright/test";

/** Changes what the server answers at these addresses on its way to the page. */
export async function changeAnswers<Answer>(
  page: Page,
  addresses: string,
  change: (answer: Answer) => void,
): Promise<void> {
  await page.route(addresses, async (route) => {
    const response = await route.fetch();
    const answer: Answer = await response.json();
    change(answer);
    await route.fulfill({ response, json: answer });
  });
}
