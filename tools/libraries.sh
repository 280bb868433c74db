#!/usr/bin/env bash
# Brings what a bare Linux lacks into one folder, and its licences into another: tools/libraries.sh LIBRARIES LICENCES
set -eo pipefail
mkdir -p "$1" "$2"
# An ordinary user's PATH may lack the folder of ldconfig.
known=$(PATH=$PATH:/usr/sbin:/sbin ldconfig -p)
found=
for name in libfontconfig.so.1 libX11.so.6 libX11-xcb.so.1 libXext.so.6 libXcursor.so.1 libXi.so.6 libXrandr.so.2 libXfixes.so.3 \
    libxkbcommon.so.0 libssl.so.3; do
  file=$(awk -v name=$name '$1 == name && /x86-64/ { print $NF; exit }' <<< "$known")
  if [ -z "$file" ]; then
    echo "This computer has no $name. Install the package that brings it."
    exit 1
  fi
  found+="$name $file"$'\n'$(ldd "$file" | awk '$2 == "=>" { print $1, $3 }')$'\n'
done
sort -u <<< "$found" | grep -vE '^$|^lib(c|m|dl|rt|pthread|gcc_s|stdc\+\+)\.' | while read -r name file; do
  cp "$(readlink -f "$file")" "$1/$name"
  dpkg -S "*/$(basename "$(readlink -f "$file")")" | cut -d: -f1
done | sort -u | while read -r package; do
  cp "/usr/share/doc/$package/copyright" "$2/$package.txt"
done
# OpenSSL's licence, which its copyright file only names.
cp /usr/share/common-licenses/Apache-2.0 "$2/Apache-2.0.txt"
