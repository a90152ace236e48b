#!/usr/bin/env bash
# Checks the skills of a battle file and plays it to its end, twice: both runs must tell the same.
#   play_battle.sh PROGRAM BATTLE.json
set -uo pipefail
out=$(mktemp -d)
trap 'rm -rf "$out"' EXIT
"$1" --battle "$2" --check-skills --data "$out/data0" 2>"$out/log" || exit 1
for run in 1 2; do
    "$1" --headless --battle "$2" --tap-at-rest 320,200 --max-frames 60000 --data "$out/data$run" \
        --states "$out/states$run" --result "$out/result$run" 2>"$out/log" && continue
    echo "Exit status $?"
    tail -40 "$out/log" "$out/states$run"
    exit 1
done
grep -q '"type":"BattleModel"' "$out/result1" && diff "$out/states1" "$out/states2" | head -20
