#!/usr/bin/env bash
# Plays a battle file with several programs at once. Whatever has been decided is the same in all of them: the HP
# of party and enemies before each turn's end, and the result.
#   seats.sh PROGRAM BATTLE.json COUNT [TROUBLE [STEP...]]     trouble as in --help: "100,20,0"
# Steps are carried out one after the other: "2:37" waits until the second player's battle has come to state 37 (again),
# "2:KILL" sends his program that signal; the others play on without him. "3s" waits three seconds.
set -uo pipefail
out=$(mktemp -d)
trap 'kill -KILL $(jobs -p) 2>/dev/null; rm -rf "$out"' EXIT
"$1" --serve --data "$out/data" --trouble "${4:-0,0,0}" >"$out/address" 2>"$out/log" &
server=$!
until [ -s "$out/address" ]; do sleep 0.1; kill -0 "$server" || exit 1; done

programs=()
for seat in $(seq "$3"); do
    "$1" --headless --join --data "$out/data" --battle "$2" --seat "$seat/$3" --tap-at-rest 320,200 \
        --max-frames 500000 --states "$out/states$seat" --result "$out/result$seat" 2>"$out/log$seat" &
    programs+=($!)
done
staying=$(seq "$3")
declare -A seen  # lines of each one's states
for step in "${@:5}"; do
    seat=${step%:*} what=${step#*:}
    case $what in
        *s) sleep "$what" ;;
        [0-9]*)
            until line=$(awk -v seen="${seen[$seat]:-0}" -v state="$what" \
                'NR > seen && $2 == state { print NR; exit }' "$out/states$seat" 2>/dev/null) && [ -n "$line" ]; do
                sleep 0.02
                kill -0 "${programs[seat - 1]}" || exit 1
            done
            seen[$seat]=$line
            ;;
        *)
            kill -"$what" "${programs[seat - 1]}"
            [ "$what" = KILL ] && staying=$(grep -vx "$seat" <<<"$staying")
            ;;
    esac
done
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
