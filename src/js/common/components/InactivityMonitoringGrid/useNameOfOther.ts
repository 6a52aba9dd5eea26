import { useEffect, useState } from "react";
import { reportFailure } from "../../actions/attempt";
import { nameOfSignedIn } from "../../actions/UserActions/currentUser";

/** Who has the page's session by now; asked for once somebody looks at the page. */
export function useNameOfOther(isTaken: boolean): string {
  const [name, setName] = useState("Somebody else");

  useEffect(() => {
    if (!isTaken) return;
    const ask = (): void => {
      if (!document.hasFocus()) return;
      nameOfSignedIn().then((known) => known && setName(known), reportFailure);
    };
    ask();
    window.addEventListener("focus", ask);
    return () => window.removeEventListener("focus", ask);
  }, [isTaken]);

  return name;
}
