#!/usr/bin/env bash
# Plays a battle file with several programs at once. Whatever has been decided is the same in all of them: the HP
# of party and enemies before each turn's end, and the result.
#   seats.sh PROGRAM BATTLE.json COUNT [TROUBLE [STATE]]     trouble as in --help: "100,20,0"
# With STATE the second player's program is killed when his first turn comes to it; the others play on.
set -uo pipefail
out=$(mktemp -d)
trap 'kill "$server" 2>/dev/null; rm -rf "$out"' EXIT
"$1" --serve --data "$out/data" --trouble "${4:-0,0,0}" >"$out/address" 2>"$out/log" &
server=$!
until [ -s "$out/address" ]; do sleep 0.1; kill -0 "$server" || exit 1; done

programs=()
for seat in $(seq "$3"); do
    "$1" --headless --join --data "$out/data" --battle "$2" --seat "$seat/$3" --tap-at-rest 320,200 \
        --max-frames 60000 --states "$out/states$seat" --result "$out/result$seat" 2>"$out/log$seat" &
    programs+=($!)
done
staying=$(seq "$3")
if [ -n "${5:-}" ]; then
    until awk -v state="$5" '$2 == 37 { turn = 1 } turn && $2 == state { found = 1 } END { exit !found }' "$out/states2" 2>/dev/null; do
        sleep 0.05
        kill -0 "${programs[1]}" || exit 1
    done
    kill -9 "${programs[1]}"
    staying=$(seq "$3" | grep -vx 2)
fi
for seat in $staying; do
    wait "${programs[seat - 1]}" && continue
    echo "Seat $seat: exit status $?"
    tail -n 40 "$out/log$seat" "$out/states$seat"
    exit 1
done
decided() { awk '$2 == 37 { $1 = ""; print }' "$out/states$1"; }
[ -n "$(decided 1)" ] || { echo "no turn was played"; exit 1; }
for seat in $staying; do
    diff <(decided 1) <(decided "$seat") | head -20 || { echo "Seat $seat has seen another battle"; exit 1; }
done
