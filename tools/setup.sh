# Sourced by every command: brings what the game needs from the system, on Debian and Ubuntu.
# The variable "also" names further packages that a command needs.

export DOTNET_CLI_TELEMETRY_OPTOUT=1 DOTNET_NOLOGO=1

if ! command -v dotnet >/dev/null; then
  echo "Please install the .NET 10 SDK first." >&2
  exit 1
fi

if command -v dpkg-query >/dev/null; then
  missing=()
  for package in libfontconfig1 libgl1 libgl1-mesa-dri libx11-6 libxext6 libxcursor1 libxi6 libxrandr2 libxfixes3 \
      libxkbcommon0 fonts-noto-cjk fonts-lxgw-wenkai ${also:-}; do
    dpkg-query -W -f='${Status}' "$package" 2>/dev/null | grep -q 'ok installed' || missing+=("$package")
  done
  if [ ${#missing[@]} -gt 0 ]; then
    if [ "$(id -u)" = 0 ]; then as_root=(env); elif sudo -n true 2>/dev/null; then as_root=(sudo); else as_root=(); fi
    if [ ${#as_root[@]} = 0 ]; then
      echo "Please run: sudo apt-get install ${missing[*]}" >&2
      exit 1
    fi
    echo "Installing ${missing[*]} …"
    "${as_root[@]}" apt-get update -qq || true
    # One by one: an older system may lack a font, and the game then takes the next one in its list.
    for package in "${missing[@]}"; do
      "${as_root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends "$package" >/dev/null \
        || echo "Could not install $package." >&2
    done
  fi
fi

# Builds a project; says something only when that fails.
build() {
  local output
  output=$(dotnet build "$1" -c Release -v q --nologo 2>&1) && return
  grep -E 'error|warning' <<< "$output" | sort -u >&2
  return 1
}
