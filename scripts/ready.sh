# Sourced in the game's folder: makes sure that this machine can build, draw and write, and is silent when nothing is missing.
# With build_only set, it needn't draw and write.

export DOTNET_CLI_TELEMETRY_OPTOUT=1 DOTNET_NOLOGO=1

has_sdk() { command -v dotnet >/dev/null && dotnet --list-sdks | grep '^10\.' >/dev/null; }
as_root() { if [ "$(id -u)" -eq 0 ]; then "$@"; else sudo "$@"; fi; }

# Under the system's own names: the .NET SDK, OpenGL without a graphics card, the window's libraries, and the game's fonts.
packages=''
has_sdk || packages=dotnet-sdk-10.0
if command -v apt-get >/dev/null; then
  [ -n "${build_only:-}" ] || packages="$packages libegl1 libgl1 libgl1-mesa-dri libxcursor1 libxi6 libxrandr2 libxfixes3 fonts-dejavu-core fonts-play fonts-kacst fonts-arabeyes"
  is_installed() { [ -e "/usr/share/doc/$1" ]; }
  refresh_list() { as_root apt-get update; }
  add_package() { as_root env DEBIAN_FRONTEND=noninteractive apt-get -o DPkg::Lock::Timeout=60 install -y --no-install-recommends "$1"; }
elif command -v dnf >/dev/null; then
  [ -n "${build_only:-}" ] || packages="$packages mesa-libEGL mesa-libGL mesa-dri-drivers libXcursor libXi libXrandr libXfixes dejavu-sans-fonts google-noto-sans-arabic-fonts"
  is_installed() { rpm -q "$1"; }
  refresh_list() { :; }
  add_package() { as_root dnf install -y "$1"; }
else
  packages=''
fi

# One that can't be had keeps no other out, and is left alone for a day.
failures=obj/not-installed
missing='' failed=''
for package in $packages; do
  is_installed "$package" >/dev/null 2>&1 || [ -n "$(find "$failures/$package" -mmin -1440 2>/dev/null)" ] || missing="$missing $package"
done
if [ -n "$missing" ]; then
  echo "Installing what building, drawing and writing need:$missing"
  if as_root true 2>/dev/null; then # asks for a password once, and not for each package
    refresh_list >/dev/null 2>&1 || true
    for package in $missing; do
      add_package "$package" </dev/null >/dev/null 2>&1 || failed="$failed $package"
    done
  else
    failed=$missing
  fi
fi
if [ -n "$failed" ]; then
  echo "Could not be installed:$failed" >&2
  echo "This is tried again tomorrow, or as soon as $PWD/$failures is deleted." >&2
  { mkdir -p "$failures" && (cd "$failures" && touch $failed); } 2>/dev/null || true
fi

if ! has_sdk; then
  echo "Drovnik needs the .NET 10 SDK. Install it from https://dotnet.microsoft.com/download, then run this again." >&2
  exit 1
fi
