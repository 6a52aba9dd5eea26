import "../src/js/common/styles/global";
