#!/usr/bin/env bash
# Makes the picture book: every screen, staged moment, guide page and scene of the game, with English and Arabic side by
# side in FOLDER/index.html. JOBS takes only those whose names match it, such as "menus-ar" or "scene": the other pictures stay.
set -uo pipefail
[ $# -ge 1 ] || { echo "scripts/pictures.sh FOLDER [JOBS]" >&2; exit 1; }
mkdir -p "$1" && book=$(cd "$1" && pwd) || exit
wanted=${2:-.}
cd "$(dirname "$(readlink -f "$0")")/.." || exit
. scripts/ready.sh
. scripts/build.sh

build src/Game Drovnik "the game"
work=$(mktemp -d)
trap 'rm -rf "$work"' EXIT
export book work program

# Results wait until their bars have filled.
cat >"$work/menus" <<'LIST'
title -dvkTitle -dvkShotDelay 1.5
menu -dvkMenu
play -dvkFront play
settings -dvkFront settings
lobby -dvkLobby
lobby-won -dvkLobby -dvkLobbyResult VICTORY
multiplayer -dvkMultiplayer
multiplayer-online -dvkMultiplayer online
multiplayer-refused -dvkMultiplayer online -dvkOnlineHost
room -dvkRoom
join -dvkFront join -dvkFrontArg 123
join-unknown -dvkFront join -dvkFrontArg 123456!
search -dvkFront mm
search-failed -dvkFront mm -dvkFrontArg fail
search-found -dvkFront mm -dvkFrontArg found -dvkShotDelay 1
result-victory -dvkFront result -dvkShotDelay 7
result-defeat -dvkFront result -dvkFrontArg defeat -dvkShotDelay 7
result-watch -dvkFront result -dvkFrontArg watch -dvkShotDelay 7
result-uncounted -dvkFront result -dvkFrontArg uncounted
result-top -dvkFront result -dvkFrontArg top
profile -dvkProgress 0
orders -dvkProgress 1
pass -dvkProgress 2
chests -dvkProgress 3
awards -dvkProgress 4
summary -dvkProgress 5
chest -dvkChest
ceremony-rewards -dvkCeremony 7
ceremony-pass -dvkCeremony pass
ceremony-promotion -dvkCeremony promo
pause -dvkPause
LIST
cat >"$work/battle" <<'LIST'
opening
demo -dvkDemo
fight -dvkZoom 0.25 -dvkShotDelay 8
army -dvkArmy
ore -dvkOre -dvkShotDelay 8
drill -dvkDrill
factory -dvkWarPass factory
airfield -dvkWarPass airfield
build -dvkWarPass build
air -dvkWarPass air
strike -dvkWarPass strike
queue -dvkSystems queue
capture -dvkSystems capture
fog -dvkSystems capture -dvkFog -dvkZoom 1
base -dvkBase -dvkShotDelay 100
LIST

# A few scenes show more than at first sight.
declare -A scene_options=([effects]='-dvkShotDelay 0.9' [map]='-dvkView all')

# One start of the game a line: the job's name, then its options, with no space at the end, after which xargs reads on.
# Those that take longest begin first.
port=7800 # several games with a room of their own
for lang in en ar; do
  echo "guide-$lang -dvkLang $lang -dvkShot $book/guide-$lang.png -dvkGuideTour"
  for size in 1280x720 1024x768 2560x1080; do
    echo "menus-$lang-$size -dvkLang $lang -dvkWindow $size -dvkShot $book/menus-$lang-$size.png -dvkShotList $work/menus -dvkPort $((port++))"
  done
  echo "battle-$lang -dvkLang $lang -dvkShot $book/battle-$lang.png -dvkShotList $work/battle"
  for audit in staff sortie rally capture economy zones bars; do
    echo "audit-$lang-$audit -dvkLang $lang -dvkAudit $audit -dvkAuditSeconds 60 -dvkShots $book/audit-$lang"
  done
  for scene in $(dotnet "$program" -dvkScene ? 2>&1 | sed -n 's/.*there are: //p' | tr -d ,); do
    echo "scene-$lang-$scene -dvkLang $lang -dvkScene $scene ${scene_options[$scene]-} -dvkShot $book/scene-$lang-$scene.png"
  done
done | grep -e "^[^ ]*$wanted" >"$work/jobs"

play() {
  name=$1
  shift
  DROVNIK_DATA=$work/data-$name timeout 1200 dotnet "$program" "$@" -dvkQuit >"$work/$name.log" 2>&1 && return
  case $name in *-bootfailure) return ;; esac # whose error is what it shows
  echo "$name failed:"
  grep -A3 -e Exception -e Error -e "can't" "$work/$name.log" | head -8
  return 1
}
export -f play
xargs -r -P 3 -L 1 bash -c 'play "$@"' play <"$work/jobs"
code=$?

# Every picture has the other language's name but for the "en" in it.
{
  cat <<'HEAD'
<!doctype html>
<meta charset="utf-8">
<title>Drovnik: picture book</title>
<style>
  body { margin: 2em auto; max-width: 1900px; padding: 0 1em; background: #1b1d17; color: #e8e4d4; font: 16px/1.5 sans-serif; }
  h2 { margin: 2em 0 0.5em; }
  figure { display: grid; grid-template-columns: 1fr 1fr; gap: 0.5em; margin: 0 0 1.5em; }
  figcaption { grid-column: 1 / -1; }
  img { display: block; width: 100%; }
</style>
<h1>Drovnik: picture book</h1>
<p>English on the left, Arabic on the right. A click shows a picture in its own size.</p>
HEAD
  section=
  find "$book" -name '*.png' -path '*-en[-/]*' -printf '%P\n' | sort | while read -r english; do
    [ "${english%%-en*}" = "$section" ] || echo "<h2>${english%%-en*}</h2>"
    section=${english%%-en*}
    arabic=${english/-en/-ar}
    name=${english#*-en?}
    echo "<figure><figcaption>${name%.png}</figcaption>"
    for picture in "$english" "$arabic"; do
      echo "<a href=\"$picture\"><img loading=\"lazy\" alt=\"$picture\" src=\"$picture\"></a>"
    done
    echo "</figure>"
  done
} >"$book/index.html"
echo "$(find "$book" -name '*.png' | wc -l) pictures: $book/index.html"
exit "$code"
