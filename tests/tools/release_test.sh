#!/bin/bash
# Checks that a release reaches the shared repository as a commit and its tag, or not at all.
#
#     release_test.sh <tools/release>
set -eu
folder=$(mktemp -d)
trap 'rm -rf "$folder"' EXIT
export GIT_CONFIG_GLOBAL=$folder/settings GIT_CONFIG_NOSYSTEM=1
git config --global user.name Tester
git config --global user.email tester@korvane.example
git config --global init.defaultBranch main

git init --quiet --bare "$folder/shared"
git clone --quiet "$folder/shared" "$folder/own" 2>/dev/null
cd "$folder/own"
mkdir -p tools game/core content/bundles/databases content/texts
cp "$1" tools/release
echo 'inline static std::string AppVersion = "6.0";' >game/core/NbGameManager.h
echo '{"updateNoteTag": "6.10"}, {"updateNoteTag": "6.4"}, {"updateNoteTag": "6.2"}, {"updateNoteTag": "6.1"}' >content/bundles/databases/UpdateNotesDB.json
printf '"%s" = ["New", "Neu", "नया", "新"]\n' 6.10 6.2 6.1 >content/texts/records.toml
git add .
git commit --quiet --message "First"
git push --quiet origin main

refuses() { ! tools/release "$1" 2>/dev/null || { echo "$2 was released"; exit 1; }; }
shared() { git --git-dir "$folder/shared" "$@"; }

refuses 6.1.2 "A version with two dots"
refuses 6.3 "A version without a note"
refuses 6.4 "A note without texts"
tools/release 6.1
[[ $(shared log -1 --format=%s v6.1) == "(Linux) Bump buildVersionCode to 6.1." ]]
[[ $(shared rev-parse v6.1) == $(shared rev-parse main) ]]
shared show main:game/core/NbGameManager.h | grep -q '"6.1"'

refuses 6.1 "The same version again"
git checkout --quiet -b old HEAD~1
refuses 6.2 "A commit without the last version"
git checkout --quiet main
echo >>game/core/NbGameManager.h
refuses 6.2 "A folder with changes"
git checkout --quiet -- .
mv "$folder/shared" "$folder/away"
refuses 6.2 "A release that can't be pushed"
mv "$folder/away" "$folder/shared"
tools/release 6.2
refuses 6.10 "A version that the game takes for 6.1"
[[ $(shared tag --list 'v*' | wc -l) == 2 ]]
