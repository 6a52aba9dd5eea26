import "../src/js/common/styles/global";

// What an earlier file's pages have told other tabs: a closed session would lock the next one.
localStorage.clear();
sessionStorage.clear();
