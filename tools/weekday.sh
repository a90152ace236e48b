#!/usr/bin/env bash
# Names the date of a day of this week in Japan, where the made-up world lies; or of the week in which a file was made.
#   tools/weekday.sh DAY [FILE]     1 is Monday, 7 is Sunday
read -r day weekday < <(TZ=JST-9 date ${2:+-r "$2"} '+%F %u') || exit
TZ=JST-9 date -d "$(($1 - weekday)) days $day" +%F
