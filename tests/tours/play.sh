#!/usr/bin/env bash
# Plays the tours of a folder in the order of their names, each in a run of its own, on one data folder.
#   play.sh PROGRAM FOLDER [OPTION...]     options of the program
# FROM=FOLDER goes on where the tours have ended that were played with TO=FOLDER.
# WEEKDAY=3 lets it be Wednesday, whatever day it is: the first run begins at midnight in Japan, or an hour later where
# it goes on, and the time passes from run to run.
# Where a tour can't go on, the last frame is saved as tour.png in the current folder.
set -uo pipefail
out=$(mktemp -d)
trap 'rm -rf "$out"' EXIT
[[ -z ${WEEKDAY:-} ]] ||
    day=$("$(dirname "$0")/../../tools/weekday.sh" "$WEEKDAY" "$(dirname "$1")/masterdata/rows.txt")
[[ -z ${FROM:-} ]] || cp -r "$FROM" "$out/data" || exit 1
for tour in "$2"/*.txt; do
    options=("${@:3}")
    [[ -z ${WEEKDAY:-} ]] || options+=(--clock "$day $(date -ud "@$((${FROM:+3600} + SECONDS))" +%T)")
    "$1" --headless "${options[@]}" --tour "$tour" --data "$out/data" --shot tour.png 2>"$out/log" && continue
    status=$?
    echo "$(basename "$tour"): exit status $status"
    tail -40 "$out/log"
    exit 1
done
rm -f tour.png
[[ -z ${TO:-} ]] || { rm -rf "$TO" && cp -r "$out/data" "$TO"; }
