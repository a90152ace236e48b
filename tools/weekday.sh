#!/usr/bin/env bash
# Names the date of a day of this week in Japan, where the made-up world lies.
#   tools/weekday.sh DAY     1 is Monday, 7 is Sunday
TZ=JST-9 date -d "$(($1 - $(TZ=JST-9 date +%u))) days" +%F
