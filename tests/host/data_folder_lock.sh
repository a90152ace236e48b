#!/usr/bin/env bash
# A folder that another program uses is left alone, and so is one's own game while somebody else is played.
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
grep "Another program uses $out/data" "$out/log" && "${start[@]}" || exit 1

XDG_DATA_HOME=$out "$1" --headless --frames 3 --player 99 || exit 1
kept=$(ls "$out/tessarune" | xargs)
[[ $kept == "lock others server" ]] || { echo "Mira's game lies in one's own folder: $kept"; exit 1; }
