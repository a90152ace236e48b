#!/usr/bin/env bash
# Several players of one world at once, each in a program of his own: a tour for each, called after the player's
# number, behind the common arrival.txt. It is Wednesday: at weekends traders that leave soon greet at home, too.
#   meet.sh PROGRAM FOLDER
# Where one can't go on, his last frame is saved as NUMBER.png in the current folder.
set -uo pipefail
wednesday=$("$(dirname "$0")/../../tools/weekday.sh" 3 "$(dirname "$1")/masterdata/rows.txt")
out=$(mktemp -d)
trap 'kill "$server" 2>/dev/null; rm -rf "$out"' EXIT
"$1" --serve --clock "$wednesday" --data "$out/data" >"$out/address" 2>"$out/log" &
server=$!
until [ -s "$out/address" ]; do sleep 0.1; kill -0 "$server" || exit 1; done

declare -A programs
for tour in "$2"/[0-9]*.txt; do
    player=$(basename "$tour" .txt)
    cat "$2/arrival.txt" "$tour" >"$out/$player.txt"
    "$1" --headless --join --data "$out/data" --player "$player" --tour "$out/$player.txt" --shot "$player.png" \
        2>"$out/log$player" &
    programs[$player]=$!
done
failed=0
for player in "${!programs[@]}"; do
    wait "${programs[$player]}" && rm -f "$player.png" && continue
    echo "Player $player:"
    tail -n 20 "$out/log$player"
    failed=1
done
exit "$failed"
