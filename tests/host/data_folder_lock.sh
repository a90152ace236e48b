#!/usr/bin/env bash
# A folder that another program uses is left alone.
#   data_folder_lock.sh PROGRAM
set -uo pipefail
out=$(mktemp -d)
trap 'rm -rf "$out"' EXIT
mkdir "$out/data"
start=("$1" --headless --frames 3 --data "$out/data")
if flock "$out/data/lock" "${start[@]}" 2>"$out/log"; then
    echo "it has started"
    exit 1
fi
grep "Another program uses $out/data" "$out/log" && "${start[@]}"
