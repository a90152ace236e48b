#!/usr/bin/env bash
# Shared by ./play and ./check: installs missing Debian packages, then configures and builds one build folder.
#   tools/setup.sh BUILD_DIR CMAKE_ARGS... [-- TARGETS...]
set -euo pipefail
cd "$(dirname "$0")/.."

tools/packages.sh

build=$1
shift
options=()
while (($#)) && [[ $1 != -- ]]; do options+=("$1"); shift; done
(($#)) && shift

# Configuring again is only needed when the folder is new; Ninja sees changed build files itself.
if [[ ! -f $build/build.ninja ]]; then
    echo "Configuring $build"
    cmake -G Ninja -S . -B "$build" "${options[@]}" >"$build.log" 2>&1 || { cat "$build.log"; exit 1; }
    rm -f "$build.log"
fi
# The master data name dates of the week in which they were made.
find "$build" -maxdepth 2 -path '*/masterdata/*.db' ! -newermt "$(tools/weekday.sh 1) 00:00 +0900" -delete
echo "Building $build"
cmake --build "$build" -j "${JOBS:-$(nproc)}" ${1:+--target "$@"}
