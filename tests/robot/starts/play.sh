#!/usr/bin/env bash
# Starts the game five times in one data folder: for the first time, again, without a network, with a damaged save, and with all of its
# files damaged.
set -u
game=$1 here=$(dirname "$0")
data=$(mktemp -d)
trap 'rm -rf "$data"' EXIT

start() {  # the last line tells how it went; what is damaged is logged as an error, and no reason to fail
  "$game" --data "$data" --robot "$here/$1.txt" > "$data.log" 2>&1
  if ! tail -1 "$data.log" | grep -q "all as expected"; then
    cat "$data.log"
    exit 1
  fi
}
start first
start second
start offline
echo "no such thing" > "$data/settings.db"
start mended
mkdir -p "$data/caches"
touch "$data/caches/aWNvbnMvdGFuaw==.png"
find "$data" -type f -name '*-wal' -delete
find "$data" -type f ! -name '*.lock' -exec sh -c 'echo "no such thing" > "$1"' _ {} \;
start damaged
rm -f "$data.log"
