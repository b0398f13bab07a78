#!/bin/bash
# Keeps the doors between the rooms shut. Prints every include that goes through one.
cd "$(dirname "$0")/.." || exit 2
failed=0

# refuse WHY INCLUDED FOLDER...: no file of these folders, outside their `screens`, includes a path that begins so.
refuse() {
  local found
  found=$(grep -rnE --include='*.h' --include='*.cpp' --exclude-dir=screens "^#include \"($2)" "${@:3}")
  case $? in
    0) printf '%s\n%s\n\n' "$1" "$found"; failed=1 ;;
    1) ;;
    *) failed=1 ;;
  esac
}

rules=(game/{battle,cards,core,persistence,progression})
refuse "The engine knows nothing of what stands on it:" 'services/|server/|game/' engine
refuse "Services know nothing of the game:" 'game/' services
refuse "Rules report, screens show. Raise an event, and listen to it in a folder called screens:" \
  'game/ui/|game/.*/screens/' "${rules[@]}"
refuse "Analytics events are filled in game/liveops/reports. Call a function of Report:" \
  'game/liveops/PlayerStat' "${rules[@]}"
exit $failed
