#!/bin/sh
# Renders the drawings to the PNG pictures of the same names in assets/, at twice the size they are shown.
# Needs rsvg-convert, pngquant and the font Inter. One alone: render.sh images/star.svg
cd "$(dirname "$0")" || exit 1
if [ $# -gt 0 ]; then printf '%s\n' "$@"; else find . -name '*.svg'; fi | while read -r drawing; do
  picture="../assets/${drawing%.svg}.png"
  rsvg-convert -z 2 "$drawing" -o "$picture" &&
    pngquant --force --skip-if-larger --strip --speed 1 --quality 70-95 --output "$picture" "$picture"
done
