# Sourced by every command: builds, and before the first time brings what the game needs from the system, on Debian and
# Ubuntu. The variable "also" names packages that a command needs besides.

# Without the last one .NET needs a library for the customs of all languages, which nothing here uses.
export DOTNET_CLI_TELEMETRY_OPTOUT=1 DOTNET_NOLOGO=1 DOTNET_SYSTEM_GLOBALIZATION_INVARIANT=1

# .NET wants one in which it can write, and a container's user may have none.
if [ ! -w "$HOME" ]; then
  export HOME=$PWD/artifacts/home
  mkdir -p "$HOME"
fi

if ! command -v dotnet >/dev/null; then
  echo "Please install the .NET 10 SDK first." >&2
  exit 1
fi
# Programs look for .NET only in its usual place, and the command may be a script or a snap that leads elsewhere.
dotnet_folder=$(dotnet --list-runtimes | sed -n 's|^Microsoft\.NETCore\.App 10\..* \[\(.*\)/shared/.*|\1|p' | tail -n 1)
if [ -d "$dotnet_folder/host" ]; then export DOTNET_ROOT=$dotnet_folder; fi

missing() {
  printf '%s\n' "$@" | sort -u | grep -vxF "$(dpkg-query -W -f='${db:Status-Status} ${Package}\n' "$@" 2>/dev/null | sed -n 's/^installed //p')"
}

# Waits until the deadline when another program holds apt's lock, as a fresh Ubuntu does in its first minutes.
run_apt() {
  until said=$("${as_root[@]}" env DEBIAN_FRONTEND=noninteractive LC_ALL=C apt-get -qq "$@" 2>&1); do
    [[ $said = *"Could not get lock"* ]] || return 1
    [ -n "$locked" ] || echo "Another program is using apt …" >&2
    locked=yes
    [ $SECONDS -lt $deadline ] || return 1
    sleep 3
  done
}

install() {
  run_apt install -y --no-install-recommends "$@"
}

# Without the needed packages there is no window or no text. The others bring the graphics card, the mouse and keyboard
# as the system has them set, the window's frame under Wayland, and the font of handwritten lines; who lacks one hears of
# it once.
set_up() {
  local needed=(libfontconfig1 libx11-6 libxext6 ${also:-})
  local optional=(libgl1 libgl1-mesa-dri libxcursor1 libxi6 libxrandr2 libxfixes3 libxkbcommon0
    libdecor-0-0 libdecor-0-plugin-1-cairo fonts-lxgw-wenkai)
  local offered=${XDG_CACHE_HOME:-${HOME:-/tmp}/.cache}/pelwick-offered as_root=() said package locked deadline=0
  if fc-list :lang=zh-cn 2>/dev/null | grep -q .; then optional+=(fonts-noto-cjk); else needed+=(fonts-noto-cjk); fi
  mapfile -t needed < <(missing "${needed[@]}")
  mapfile -t optional < <(missing "${optional[@]}" | grep -vxFf <(cat "$offered" 2>/dev/null))
  [ ${#needed[@]} = 0 ] && [ ${#optional[@]} = 0 ] && return

  if [ "$(id -u)" = 0 ]; then as_root=(env); elif sudo -n true 2>/dev/null; then as_root=(sudo); fi
  if [ ${#as_root[@]} = 0 ]; then
    [ ${#needed[@]} = 0 ] || { echo "Please run: sudo apt-get install ${needed[*]}" >&2; return 1; }
    echo "The game looks and runs better with: sudo apt-get install ${optional[*]}" >&2
  else
    echo Installing "${needed[@]}" "${optional[@]}" …
    [ ${#needed[@]} = 0 ] || deadline=$((SECONDS + 300))
    run_apt update || true
    [ -z "$said" ] || echo "$said" >&2
    [ ${#needed[@]} = 0 ] || install "${needed[@]}" || { echo "$said" >&2; return 1; }
    # One by one, since an older system may lack one.
    for package in "${optional[@]}"; do
      install "$package" || echo "The game goes on without $package." >&2
    done
  fi
  # What only the lock kept away comes with the next build.
  [ -n "$locked" ] || { mkdir -p "$(dirname "$offered")" && printf '%s\n' "${optional[@]}" >> "$offered"; } 2>/dev/null || true
}

# Builds a project when a source is newer than its last build, or the folder has moved.
# Of several commands at once the first one builds, and the others then find it done.
build() {
  is_built "$1" || (flock 9; is_built "$1" || build_now "$1") 9<.
}

is_built() {
  # "dotnet clean" removes the program, but not the note.
  [ -e "$1/bin/Release/net10.0/${1##*/}.dll" ] && [ "$(cat "$1/bin/built" 2>/dev/null)" = "$PWD" ] &&
    [ -z "$(newer_than "$1/bin/built")" ]
}

build_now() {
  local built=$1/bin/built output project
  local no_text="Please install fontconfig and a Chinese font first, Noto Sans CJK for example."
  if type dpkg-query apt-get &>/dev/null; then
    set_up || return 1
  # Where fc-list is missing, too, the font may still be there.
  elif command -v fc-list >/dev/null && [ -z "$(fc-list :lang=zh-cn)" ]; then
    echo "$no_text" >&2
    return 1
  fi
  # A folder counts as newer when something in it has gone, so the build itself must add nothing to one.
  for project in {src,tests,tools}/Pelwick.*/; do mkdir -p "$project"{bin,obj}; done
  echo "$PWD" > "$built.new"
  echo "Building $1 …" >&2
  # The servers that a build usually leaves behind take 680 MB.
  if output=$(dotnet build "$1" -c Release -v q --nologo --disable-build-servers 2>&1); then
    mv "$built.new" "$built"
  else
    # A build that dies has no errors to list.
    if grep -q 'libfontconfig.so.1: ' <<< "$output"; then echo "$no_text"
    elif grep -q error <<< "$output"; then grep -E 'error|warning' <<< "$output" | sort -u; else tail -n 20 <<< "$output"; fi >&2
    return 1
  fi
}

newer_than() {
  find src tests tools Directory.* \( -name bin -o -name obj \) -prune -o -newer "$1" -print -quit
  find content -name '*.svg' -newer "$1" -print -quit
}
