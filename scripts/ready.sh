# Makes sure that this machine can build, draw and write: sourced by ./play and ./test, silent when nothing is missing.

export DOTNET_CLI_TELEMETRY_OPTOUT=1 DOTNET_NOLOGO=1

if ! command -v dotnet >/dev/null || ! dotnet --list-sdks | grep '^10\.' >/dev/null; then
  echo "Drovnik needs the .NET 10 SDK. Install it, then run this again." >&2
  exit 1
fi

# On Debian and its relatives: OpenGL without a graphics card, the window's libraries, and the game's fonts.
if command -v apt-get >/dev/null; then
  missing=()
  for package in libegl1 libgl1 libgl1-mesa-dri libxcursor1 libxi6 libxrandr2 libxfixes3 fonts-dejavu-core fonts-play fonts-kacst fonts-arabeyes; do
    [ -e "/usr/share/doc/$package" ] || missing+=("$package")
  done
  if [ ${#missing[@]} -gt 0 ]; then
    echo "Installing what drawing and writing need: ${missing[*]}"
    as_root=()
    [ "$(id -u)" -eq 0 ] || as_root=(sudo)
    { "${as_root[@]}" apt-get update && DEBIAN_FRONTEND=noninteractive "${as_root[@]}" apt-get install -y --no-install-recommends "${missing[@]}"; } >/dev/null 2>&1 ||
      echo "That did not work; the game tries to do without." >&2
  fi
fi
