#!/bin/bash
# Checks the order of the folders, and the paths in the guides. Prints every include from a higher folder, and every
# path in the guides that doesn't exist.
cd "$(dirname "$0")/.." || exit 2

# The folders of game/, lowest first. A file may only include files from its own line and from the lines before it.
# Lower folders raise events, and higher folders subscribe to them. A file belongs to the longest entry that its path
# begins with.
# The `screens` folders of all entries before "ui" belong to the entry "screens", in the order of their features. So the
# rules of these features don't depend on screens, and every screen may use all of these rules.
# Arenas and the pass have a `catalog` below the player's record, which reads it, so it can't depend on the player. All
# other catalogs have the same place in the order as their rules.
order='
core
goods
progression/arenas/catalog pass/catalog
persistence
device
links
analytics
notifications
economy
churn
stats
achievements
ads
cards
cosmetics
progression
battle multiplayer opponents
pass
shop
conditions
quests
events
cinema
exchange
social
accounts
liveops
rush
challenge
tutorial
ui
screens
menu
testers
app
'

failed=0

# refuse WHY INCLUDED FOLDER...: fails if any file in these folders includes a path that begins with INCLUDED.
refuse() {
  local found
  found=$(grep -rnE --include='*.h' --include='*.cpp' "^#include \"($2)" "${@:3}")
  case $? in
    0) printf '%s\n%s\n\n' "$1" "$found"; failed=1 ;;
    1) ;;
    *) failed=1 ;;
  esac
}
refuse "The engine must not include these folders:" 'services/|server/|game/' engine
refuse "Services and server must not include the game:" 'game/' services server

for folder in game/*/; do
  grep -qw "$(basename "$folder")" <<<"$order" || { echo "$folder is missing in the order in tools/check-includes.sh."; failed=1; }
done

folders='bench|content|docs|engine|game|server|services|tests|tools'
for path in $(grep -ohP "(?<![\w./-])($folders)/[\w./-]*\w" README.md docs/*.md content/*.md | sort -u); do
  [ -e "$path" ] || { grep -nF "$path" README.md docs/*.md content/*.md; failed=1; }
done

grep -rE '^#include "game/' game/*/ | ORDER=$order awk -F '[:"]' '
  function rank(path,    entry, best) {
    for (entry in place)
      if (index(path, "game/" entry "/") == 1 && length(entry) > length(best)) best = entry
    if (path ~ /\/screens\// && place[best] < place["ui"]) return place["screens"] + place[best] / 1000
    return place[best]
  }
  BEGIN {
    lines = split(ENVIRON["ORDER"], line, "\n")
    for (i = 1; i <= lines; i++) for (j = split(line[i], entries, " "); j > 0; j--) place[entries[j]] = i
  }
  rank($3) > rank($1) { print $1 " includes " $3 ", which stands higher."; failed = 1 }
  END { exit failed }' || failed=1
exit $failed
