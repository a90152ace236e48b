#!/bin/sh
# Each folder of the game includes only those on its own line or above it. Names every include that runs up.
cd "$(dirname "$0")/.." || exit 1
runsUp() { (cd Classes && grep -rnE "#include \"Classes/($2)/" $1); }
! {
    grep -rn '#include "Classes/' platform libs
    runsUp "models Analytics Notification" "Keeper|Battle|View|debug|Launch"
    runsUp "Keeper" "Battle|View|debug|Launch"
    runsUp "Battle View" "debug|Launch"
    runsUp "debug" "Launch"
} | grep .
