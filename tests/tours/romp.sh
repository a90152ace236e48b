#!/usr/bin/env bash
# Lets somebody play without sense, from home or from where a tour's lines lead: crashes, dead screens and signs that
# stay are faults. Best with a program that was built with sanitizers.
#   romp.sh PROGRAM SECONDS SEED [START.txt [OPTION...]]     a minute of the game takes some seconds
# The data folder, its log and the last frame of a run that fails stay, and are named.
set -uo pipefail
here=$(dirname "$0")
out=$(mktemp -d)
export XDG_DATA_HOME=$out/home # whoever taps without sense signs in, too
{
    cat "$here/together/arrival.txt"
    printf '\nwait 3\n'
    if [ -n "${4:-}" ]; then cat "$4"; fi
    printf '\nromp %s %s\n' "$2" "$3"
} >"$out/tour.txt"
wednesday=$("$here/../../tools/weekday.sh" 3 "$(dirname "$1")/masterdata/rows.txt")
"$1" --headless --player 99 --clock "$wednesday" --data "$out/data" "${@:5}" \
    --tour "$out/tour.txt" --shot "$out/last.png" 2>"$out/log"
status=$?
tail -n 3 "$out/log" | cut -c 1-500
if [ "$status" = 0 ]; then rm -rf "$out"; else echo "Exit status $status: see $out"; fi
exit "$status"
