# Sourced after ready.sh: builds a program where its files have changed, and names it.

# build FOLDER NAME WHAT: the folder of its project, its file's name, and what to call it; sets $program.
build() {
  program=$PWD/$1/bin/Release/net10.0/$2.dll
  if [ ! -e "$program" ] || [ -n "$(find src Directory.Build.props -newer "$program" -not -path '*/obj/*' -not -path '*/bin/*' -type f)" ]; then
    echo "Building $3..."
    output=$(dotnet build -c Release -v quiet "$1") || { echo "$output" >&2; exit 1; }
    touch "$program"
  fi
}
