#!/usr/bin/env bash
# How hard a newcomer's stages are: each fought twenty times by auto-play, which is a little weaker than a person.
#   tools/balance.sh PROGRAM [STAGE...]     JOBS=3 at once, TEAM=1:9,3:9 in place of the usual ones
# Wanted: 17 of 20 won, at the end of a chapter 12 with half of the HP left.
set -euo pipefail
program=$1
shift

# The stage, and who goes there: the team that one has by then, the helper last. From the first growth on that is mostly
# the owl from its lesson (55:16), beside whoever got the seeds. At the wall some have no loan of the strong fox left: then
# their own one helps, and a second lamplighter takes his place. He may never have grown.
teams="
101-1 7:5,3:1,5:1,1:3
1-1   7:5,3:1,5:1,1:3
1-2   7:5,3:1,5:1,1:5
1-3   55:16,1:9,7:5,1:5
1-3   55:16,7:5,7:1,1:9
1-3   55:16,7:5,7:1,1:1
53-1  7:5,3:1,1:9,1:5
54-1  7:5,3:1,55:16,1:5
55-1  55:16,1:13,7:5,1:5
56-1  55:16,7:16,4:11,1:5
57-1  57:4,55:16,4:11,1:5
2-1   7:5,3:1,55:16,1:5
4-1   55:16,1:13,7:5,1:5
5-1   55:16,1:13,7:5,1:5
4-2   55:16,1:13,7:5,1:5
30-1  55:16,1:13,7:5,1:5"

out=$(mktemp -d)
trap 'rm -rf "$out"' EXIT
fight() {
    # Each of those that run at once has a data folder.
    "$program" --headless --battle "$1" --team "$2" --auto --seed "$3" --max-frames 100000 --data "$out/$SLOT" 2>/dev/null |
        sed "s/^/$1 $2 /" >>"$out/results.$SLOT"
}
export -f fight
export program out
printf '%-6s %-24s %6s %6s %s\n' stage team won turns "HP left"
while read -r stage team; do
    [[ -n $stage && ( $# -eq 0 || " $* " == *" $stage "* ) ]] || continue
    team=${TEAM:-$team}
    rm -f "$out"/results.*
    seq 20 | xargs -P "${JOBS:-3}" --process-slot-var=SLOT -I{} bash -c "fight $stage $team {}"
    cat "$out"/results.* | awk -v stage="$stage" -v team="$team" '
        { turns += $5; fought++ }
        $3 == "won" { won++; left += $7 / $9 }
        END { printf "%-6s %-24s %2d/%-3d %6.1f %5.0f%%\n", stage, team, won, fought, turns / fought, won ? 100 * left / won : 0 }'
done <<<"$teams"
