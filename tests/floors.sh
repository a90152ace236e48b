#!/bin/sh
# Who may include whom: each floor itself and those before it. Names every include that does anything else.
cd "$(dirname "$0")/.." || exit 1

# What the folders $1 include of the project, except from the folders $2.
others() { grep -rnE '# *include *("|<(Classes|libs|platform|server|host|tests|tools|bench)/)' $1 | grep -vE "\"($2)/"; }

below=none
floor() {
    below="$below|$(echo "$*" | tr ' ' '|')"
    others "$*" "$below"
}

! {
    floor platform/engine
    floor platform
    floor libs
    floor Classes/models Classes/Analytics Classes/Notification
    floor Classes/Keeper
    others Classes/Battle/Common "$below|Classes/Battle/Common|Classes/Battle/Puzzle"  # rules know no screen
    floor Classes/Battle Classes/View
    floor Classes/debug
    floor Classes         # Launch
    others server server  # stands in for another machine
} | sort -u | grep .
